#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "base/ServerLoaded.h"

namespace quill {

/// A change to a match, made by a player or by the turn itself. Records of actions are shared and
/// known by identity: who carries one out reports the very record as done.
class IAction : public ServerLoaded {
public:
    explicit IAction(std::string player = {}) : owner(std::move(player)) {}

    /// Its name for the server and the other client.
    virtual std::string_view type() const = 0;
    virtual bool automatic() const { return false; }
    /// Whether it is part of another action, and so neither counted nor sent.
    virtual bool subAction() const { return false; }

    /// Takes over what a message says, and nothing that only this client may decide.
    void load(const json::object& data) override;

    std::string owner;  // the player for whom it acts

protected:
    void fields(Fields& field) override { field("owner", owner); }
};

using Action = std::shared_ptr<IAction>;

}  // namespace quill
