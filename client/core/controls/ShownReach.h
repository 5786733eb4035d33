#pragma once

#include "base/BusListener.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttackDamageStrategy;
class CanHealStrategy;
class GameActionAuthorizer;
class LessonLocks;
class PlatformConstants;
class SoundSystem;
class TurnManager;
struct PlayerChoice;

/// Shows what a piece can do before the player decides anything: whoever is below the finger, and
/// what an enemy threatens that is below the mouse or was tapped.
class ShownReach : public BusListener {
public:
    void postConstruct();

    /// The piece may be none.
    void press(const Piece& pressed);
    void release();
    /// It was no tap: nothing stays that the press has shown.
    void hide();
    /// Whether the mouse shows threats now.
    bool mayHover() const;
    void hover(const Piece& enemy);
    /// Not for who has a mouse.
    void toggleThreat(const Piece& enemy);

private:
    bool keepsSelection(const Piece& pressed) const;
    void hideThreat();
    void forgetThreat() { threat_ = nullptr; }

    Inject<AttackDamageStrategy> damage_;
    Inject<CanHealStrategy> support_;
    Inject<GameActionAuthorizer> authorizer_;
    Inject<LessonLocks> lesson_;
    Inject<PlatformConstants> platform_;
    Inject<PlayerChoice> choice_;
    Inject<SoundSystem> sound_;
    Inject<TurnManager> turn_;
    Piece threat_;         // whose threatened tiles a tap has shown, while they are there
    Piece pressedThreat_;  // the same when the finger came down, which hides them
};

}  // namespace quill
