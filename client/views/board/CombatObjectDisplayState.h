#pragma once

#include "base/BusListener.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class CombatObjectContainer;
class CombatObjectDisplay;
class CombatObjectModel;
class CurrentPlayer;
class EffectIconRepository;
class EffectsProvider;
class GameActionAuthorizer;
class GraphicSourceStrategy;
class InstanceCanActStrategy;
class MatchModel;
class TextureAtlasLoader;
class TurnBegin;
class TurnManager;
class UserSettings;

/// Lets the pictures of the pieces show what the match knows of them: numbers, effects, targets,
/// and what they can still do.
class CombatObjectDisplayState : public BusListener {
public:
    void postConstruct();

private:
    void onAttack(const Piece& piece);
    void onHealth(const Piece& piece);
    void onState(const Piece& piece);
    void updateAll();
    void onActionDone();
    void updateMarks();
    void updateMark(const Piece& piece);
    void updateStealth();
    void showTarget(const Piece& piece);
    void hideTarget(const Piece& piece);

    void showAttack(const Piece& piece);
    void showEffects(CombatObjectContainer& container);
    void showIcons(CombatObjectContainer& container);
    void showIcon(const Piece& piece, const std::string& sheet, const std::string& asset,
                  double offsetX);
    void showMark(CombatObjectContainer& container);
    /// Whether it can't do anything any more in this turn, or not yet.
    bool isSpent(const Piece& piece) const;
    /// Whether the player here can still do something with it.
    bool isOwnTurnOf(const Piece& piece) const;
    bool isReady(const Piece& piece) const;

    Inject<AttributeProvider> attributes_;
    Inject<InstanceCanActStrategy> actions_;
    Inject<CombatObjectDisplay> display_;
    Inject<CombatObjectModel> definitions_;
    Inject<CurrentPlayer> player_;
    Inject<EffectIconRepository> icons_;
    Inject<EffectsProvider> provider_;
    Inject<GameActionAuthorizer> authorizer_;
    Inject<GraphicSourceStrategy> graphics_;
    Inject<MatchModel> match_;
    Inject<TextureAtlasLoader> sheets_;
    Inject<TurnBegin> passing_;
    Inject<TurnManager> turns_;
    Inject<UserSettings> settings_;
};

}  // namespace quill
