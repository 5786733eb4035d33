/*
 * Brightens or darkens an object through a filter of a type of its own, which remembers the amount
 * so that it can be read back.
 */
#include "client/ui/Brightness.h"

#include "platform/display/Filter.h"

namespace quill {

namespace {

struct WhiteFlash : platform::ColorFilter {
    double amount = 0;
};

}  // namespace

double brightness(const platform::DisplayObject& object) {
    const auto* flash = dynamic_cast<const WhiteFlash*>(object.filter().get());
    return flash ? flash->amount : 0;
}

void setBrightness(platform::DisplayObject& object, double brightness) {
    // Zero takes off whatever filter is there, also one set elsewhere.
    if (brightness == 0) return object.setFilter(nullptr);
    const auto flash = std::make_shared<WhiteFlash>();
    flash->amount = brightness;
    flash->adjustBrightness(brightness);
    object.setFilter(flash);
}

}  // namespace quill
