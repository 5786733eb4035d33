/*
 * Declares the bubbles that pieces speak in: callers use show() and hideAll(), while the private
 * methods draw, move and remove what bubbles_ holds. postConstruct() must have run for touches and
 * a match reset to clear them.
 */
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/BusListener.h"
#include "client/core/emotes/SpeechBubbles.h"
#include "platform/data/Geometry.h"

namespace platform {
class Clock;
class NativeStage;
}  // namespace platform

namespace quill {

class Drawer;
class GetMainBase;
class Group;
class Injector;
class ObjectView;
class UIScaling;
class WorldDisplay;

/// The speech bubbles beside the pieces. A touch anywhere, or a while, takes them away.
class CharacterDialogBoxView : public BusListener, public SpeechBubbles {
public:
    void postConstruct();

    void show(const Piece& piece, const std::string& text) override;
    void hideAll();

private:
    struct Bubble {
        std::shared_ptr<Group> box;
        std::string piece;
        // Clock time at which it was shown; its age decides whether a touch or a timer may remove
        // it.
        double since;  // seconds
    };

    std::shared_ptr<Group> draw(const std::string& text, bool isLeft, bool isCastle) const;
    platform::Point placeOf(const std::string& piece) const;
    void follow();
    void onPress();
    void removeOlderThan(double seconds);
    // Every removal goes through here, so that the list and the boxes on screen stay in step.
    void removeIf(const std::function<bool(const Bubble&)>& condition);
    void remove(const Bubble& bubble);

    Inject<Drawer> drawer_;
    Inject<GetMainBase> castles_;
    Inject<Injector> injector_;
    Inject<ObjectView> objects_;
    Inject<UIScaling> scaling_;
    Inject<WorldDisplay> world_;
    Inject<platform::Clock> clock_;
    Inject<platform::NativeStage> stage_;
    // At most one for each piece, the oldest first; boxes that are popping out are no longer in
    // it.
    std::vector<Bubble> bubbles_;
};

}  // namespace quill
