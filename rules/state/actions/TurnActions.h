#pragma once

#include "rules/state/actions/IAction.h"

namespace quill {

// The steps of a turn, and how players end one.

/// The castle of the player whose turn begins raises their gold.
class UpgradeAction : public IAction {
public:
    explicit UpgradeAction(std::string mainBaseId = {}) : building(std::move(mainBaseId)) {}

    std::string_view type() const override { return "upgrade"; }
    bool automatic() const override { return true; }

    std::string building;

protected:
    void fields(Fields& field) override {
        field("building", building);
        IAction::fields(field);
    }
};

class HealthRegenAction : public IAction {
public:
    using IAction::IAction;
    std::string_view type() const override { return "healthRegen"; }
    bool automatic() const override { return true; }
};

/// Damage over time.
class DotsAction : public IAction {
public:
    using IAction::IAction;
    std::string_view type() const override { return "dots"; }
    bool automatic() const override { return true; }
};

/// Effects that end cast their last card.
class CastOnExpireAction : public IAction {
public:
    using IAction::IAction;
    std::string_view type() const override { return "castOnExpire"; }

    bool countsTurn = true;  // not when a match begins
};

class BeginTurnDrawAction : public IAction {
public:
    using IAction::IAction;
    std::string_view type() const override { return "drawSpells"; }
    bool automatic() const override { return true; }
};

/// Shows for a moment where hidden pieces are.
class StealthHintAction : public IAction {
public:
    using IAction::IAction;
    std::string_view type() const override { return "stealthHintAction"; }
    bool automatic() const override { return true; }
};

/// The player's income.
class CollectResourcesAction : public IAction {
public:
    using IAction::IAction;
    std::string_view type() const override { return "captureCollectResources"; }
    bool automatic() const override { return true; }
};

class SurrenderAction : public IAction {
public:
    using IAction::IAction;
    std::string_view type() const override { return "surrender"; }
};

class EndTurnAction : public IAction {
public:
    std::string_view type() const override { return "endTurn"; }
    void load(const json::object& data) override;

    bool fromTimer = false;  // the player's time ran out
};

}  // namespace quill
