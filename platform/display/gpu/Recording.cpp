/*
 * Gathers patches in one growing array and describes runs of them as strokes, which belong to the
 * innermost open pass. A stroke's count is known only once it closes, so a change of pass or brush
 * closes it first. When only the needs differ, adapt weighs a wider stroke against an extra one.
 */
#include "platform/display/gpu/Recording.h"

#include <cmath>
#include <utility>

namespace platform {
namespace {

// So many pixels are worth a stroke of their own when it draws them more quickly.
constexpr double WORTH_A_STROKE = 8000;

}  // namespace

// Has to run before the first recording too, since it puts the plain style at index 0. Passes
// stay, so that their stroke lists keep their memory.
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
    close();
    open_.push_back(passesUsed_++);
}

void Recording::endPass() {
    close();
    // Passes are listed as they end, which puts inner ones first.
    order_.push_back(open_.back());
    open_.pop_back();
}

void Recording::cover() {
    passes_[open_.back()].strokes.clear();
    stroke_ = nullptr;
}

unsigned Recording::keep(const Style& style) {
    styles_.push_back(style);
    return static_cast<unsigned>(styles_.size()) - 1;
}

// Moves all patches, so a reference from add holds only until the next add.
void Recording::grow() {
    const std::size_t room = std::max<std::size_t>(256, 2 * room_);
    auto patches = std::make_unique_for_overwrite<Patch[]>(room);
    std::copy_n(patches_.get(), count_, patches.get());
    patches_ = std::move(patches);
    room_ = room;
}

void Recording::close() {
    if (stroke_) stroke_->count = static_cast<std::uint32_t>(count_) - stroke_->first;
    stroke_ = nullptr;
}

void Recording::begin(const Brush& brush, unsigned needs) {
    close();
    auto& strokes = passes_[open_.back()].strokes;
    strokes.push_back({brush, needs, static_cast<std::uint32_t>(count_)});
    stroke_ = &strokes.back();
    lastFull_ = count_;
    tail_ = count_;
}

void Recording::adapt(unsigned needs, double area) {
    if (needs & ~stroke_->needs) {
        if (area >= WORTH_A_STROKE || isLarge()) return begin(Brush(stroke_->brush), needs);
        stroke_->needs |= needs;
        lastFull_ = count_;
        return;
    }
    // Patches that need less gather in a tail after the last full one. With 5000 and then 4000
    // pixels it reaches 9000, and both leave for a stroke of their own, unless together they need
    // all that this one has.
    if (tail_ != lastFull_ + 1) {
        tail_ = lastFull_ + 1;
        tailNeeds_ = 0;
        tailArea_ = 0;
    }
    tailNeeds_ |= needs;
    tailArea_ += area;
    if (tailArea_ < WORTH_A_STROKE || tailNeeds_ == stroke_->needs) return;
    // begin closes the old stroke at count_, so this is set back to the tail's start for a moment.
    const std::size_t count = std::exchange(count_, tail_);
    begin(Brush(stroke_->brush), tailNeeds_);
    count_ = count;
    lastFull_ = count;
}

bool Recording::isLarge() const {
    double area = 0;
    for (std::size_t i = stroke_->first; i < count_ && area < WORTH_A_STROKE; ++i) {
        const Patch& p = patches_[i];
        // Half the product of the diagonals.
        area += std::abs((p[2].x - p[0].x) * (p[3].y - p[1].y) -
                         (p[2].y - p[0].y) * (p[3].x - p[1].x)) /
                2;
    }
    return area >= WORTH_A_STROKE;
}

}  // namespace platform
