#include "platform/display/gpu/Recording.h"

namespace platform {
namespace {

// So many pixels are worth a stroke of their own when it draws them more quickly.
constexpr float WORTH_A_STROKE = 8000;

}  // namespace

void Recording::clear() {
    count_ = 0;
    passesUsed_ = 0;
    open_.clear();
    order_.clear();
    styles_.assign(1, {});
    stroke_ = nullptr;
}

void Recording::beginPass(unsigned framebuffer, int width, int height) {
    if (passesUsed_ == passes_.size()) passes_.emplace_back();
    Pass& pass = passes_[passesUsed_];
    pass.framebuffer = framebuffer;
    pass.width = width;
    pass.height = height;
    pass.strokes.clear();
    open_.push_back(passesUsed_++);
    stroke_ = nullptr;
}

void Recording::endPass() {
    order_.push_back(open_.back());
    open_.pop_back();
    stroke_ = nullptr;
}

void Recording::cover() {
    passes_[open_.back()].strokes.clear();
    stroke_ = nullptr;
}

unsigned Recording::keep(const Style& style) {
    styles_.push_back(style);
    return static_cast<unsigned>(styles_.size()) - 1;
}

void Recording::grow() {
    const std::size_t room = std::max<std::size_t>(256, 2 * room_);
    auto patches = std::make_unique_for_overwrite<Patch[]>(room);
    std::copy_n(patches_.get(), count_, patches.get());
    patches_ = std::move(patches);
    room_ = room;
}

void Recording::begin(const Brush& brush, unsigned needs) {
    auto& strokes = passes_[open_.back()].strokes;
    strokes.push_back({brush, needs, static_cast<std::uint32_t>(count_), 0});
    stroke_ = &strokes.back();
    area_ = 0;
    lastFull_ = count_;
    tail_ = count_;
}

void Recording::adapt(unsigned needs, float area) {
    if (needs & ~stroke_->needs) {
        if (area_ > WORTH_A_STROKE) return begin(stroke_->brush, needs);
        stroke_->needs |= needs;
        lastFull_ = count_;
        return;
    }
    if (tail_ != lastFull_ + 1) {
        tail_ = lastFull_ + 1;
        tailNeeds_ = 0;
        tailArea_ = 0;
    }
    tailNeeds_ |= needs;
    tailArea_ += area;
    if (tailArea_ < WORTH_A_STROKE || tailNeeds_ == stroke_->needs) return;
    const auto moved = static_cast<std::uint32_t>(count_ - tail_);
    stroke_->count -= moved;
    const std::size_t first = tail_;
    begin(stroke_->brush, tailNeeds_);
    stroke_->first = static_cast<std::uint32_t>(first);
    stroke_->count = moved;
    area_ = tailArea_ - area;
}

}  // namespace platform
