#pragma once

#include "client/core/session/BelongingsLoader.h"
#include "wire/messages/Api.h"

namespace quill {

class UserCardsModel;

/// Asks the server anew which cards the player owns.
class UserCardsLoader : public BelongingsLoader {
public:
    UserCardsLoader() : BelongingsLoader(wire::Api::CARDS) {}
    void postConstruct();

    /// The cards are in this version of the content.
    void reload(const std::string& version);

protected:
    void take(const json::value& reply) override;

private:
    Inject<UserCardsModel> cards_;
    std::string version_;
};

}  // namespace quill
