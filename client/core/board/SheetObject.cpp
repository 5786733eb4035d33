#include "client/core/board/SheetObject.h"

#include "client/core/board/ObjectView.h"
#include "platform/display/AnimationClock.h"
#include "platform/display/FrameClip.h"

namespace quill {

namespace {

constexpr platform::Point ANCHOR{250, 190};

}  // namespace

void SheetObject::show(const Frames& frames, const std::string& key) {
    if (frames.empty()) return;
    first_ = frames;
    firstKey_ = key;
    clip_ = std::make_shared<platform::FrameClip>(frames, options().framesPerSecond);
    clip_->setPivot(ANCHOR.x - options().offset.x, ANCHOR.y - options().offset.y);
    clip_->events().listen(platform::FrameClip::COMPLETE, life_, [this] { onComplete(); });
    view_.clock().add(clip_);
    setPicture(clip_);
    setAnimation(key);
}

void SheetObject::release() {
    if (clip_) view_.clock().remove(*clip_);
}

void SheetObject::playOnce(const Frames& frames, const std::string& key, Done done) {
    if (frames.empty() || !clip_) return done ? done() : void();
    waiting_.push_back(done ? std::move(done) : [] {});
    loop(frames, key);
}

void SheetObject::loop(const Frames& frames, const std::string& key) {
    if (frames.empty() || !clip_) return;
    clip_->setFrames(frames);
    clip_->play();
    setAnimation(key);
}

void SheetObject::onComplete() {
    const bool atRest = animation() == firstKey_;
    if (!waiting_.empty()) {
        if (!atRest) loopDefault();
        tellDone();
    } else if (resting_ && atRest) {
        clip_->pause();
    }
}

void SheetObject::setResting(bool resting) {
    resting_ = resting;
    if (!resting && clip_) clip_->play();
}

}  // namespace quill
