#include "client/views/board/PieceLook.h"

#include "platform/display/Filter.h"

namespace quill {

namespace {

constexpr std::uint32_t STUN_COLOUR = 0x48FF20;
constexpr std::uint32_t FREEZE_COLOUR = 0x00BFFF;

}  // namespace

std::shared_ptr<platform::ColorFilter> PieceLook::filter() {
    if (tint == PieceTint::NONE && saturation >= 1) return nullptr;
    if (!filter_) filter_ = std::make_shared<platform::ColorFilter>();
    filter_->reset();
    if (tint == PieceTint::STUNNED) {
        filter_->adjustSaturation(-0.65);
        filter_->tint(STUN_COLOUR, 0.5);
    } else if (tint == PieceTint::FROZEN) {
        filter_->tint(FREEZE_COLOUR, 1);
    }
    filter_->adjustSaturation(saturation - 1);
    return filter_;
}

}  // namespace quill
