#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "client/ui/Group.h"
#include "client/views/tutorial/Spotlight.h"

namespace platform {
class NativeStage;
class Tweener;
struct Pointer;
}  // namespace platform

namespace quill {

class SoundSystem;
class TextureAtlasLoader;
class UIScaling;
class ViewController;

/// What the box of a hint points at, and what is lit meanwhile.
struct NuxTarget {
    /// At which side of the box the quill is; in the middle there is none, and the box itself lies
    /// round the place.
    Dock quill = Dock::CENTER;
    /// Where the quill ends on the stage when it is at that side of the box; none when it can't be
    /// there, or when there is nothing to point at any more.
    std::function<std::optional<platform::Point>(Dock quill)> place;
    LitThings lit = {};
    /// The box may also lie elsewhere, so that it hides nothing of which it speaks.
    bool isFree = false;
    /// Nothing gets darker: the screen has seen to that itself, or the player shall go on thinking.
    bool leavesLight = false;
};

/// Dame Maud with her box, her quill, and the dark around what she speaks of. Touches go through
/// all of it, but not through the box while she waits for one.
class NuxDialog : public Group {
public:
    void postConstruct();

    /// `temper` is the picture of her; empty when she is as always.
    void say(const std::string& text, std::string_view temper, const NuxTarget& target);
    const std::string& text() const { return text_; }
    const NuxTarget& target() const { return target_; }
    /// What one sees of the box, on the stage.
    platform::Rectangle place() const;
    /// Grows and shrinks twice, for the player should look. Again and again, or once.
    void pulse(bool isRepeated);

    /// Who clicks on the box means nothing beneath it.
    void keepClicks() { keepsClicks_ = true; }

    void close();
    platform::DisplayObject* hitTest(platform::Point point) override;

private:
    void onPress(platform::Pointer& pointer);
    bool isKept(platform::Point stage) const;
    bool isInTheWay() const;
    void follow();
    /// The wanted side, or the one at which the box hides least.
    void choosePlace();
    std::optional<platform::Point> tipOn(Dock side) const;
    /// The box on the stage, never outside of the screen.
    platform::Rectangle boxAt(platform::Point tip, Dock side, platform::Point aside) const;
    double hiddenAt(Dock side, platform::Point aside,
                    const std::vector<Spotlight::Sight>& sights) const;

    Inject<SoundSystem> sound_;
    Inject<TextureAtlasLoader> sheets_;
    Inject<UIScaling> scaling_;
    Inject<ViewController> views_;
    Inject<platform::NativeStage> stage_;
    Inject<platform::Tweener> tweener_;
    std::shared_ptr<Spotlight> light_;
    std::shared_ptr<Group> frame_;  // follows the window
    std::shared_ptr<Group> box_;    // grows and shrinks in it, about the tip of the quill
    std::shared_ptr<Group> page_;   // all but the quill
    std::string text_;
    NuxTarget target_;
    bool keepsClicks_ = false;
    Dock side_ = Dock::CENTER;
    platform::Point aside_;  // from the middle of the quill, or from the wanted place; design units
};

}  // namespace quill
