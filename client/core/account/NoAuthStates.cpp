#include "client/core/account/NoAuthStates.h"

#include <algorithm>

#include "base/ClassInfo.h"
#include "client/controller/States.h"

namespace quill {

INJECTABLE(NoAuthStates)

namespace {

constexpr std::string_view WITHOUT_ACCOUNT[] = {States::SPLASH_SCREEN, States::LOGIN_SCREEN,
                                                States::ACCOUNT_EMAIL_SCREEN,
                                                States::PASSWORD_SCREEN, States::GAME};
constexpr std::string_view WITH_ANY_ACCOUNT[] = {States::START_SCREEN, States::STORE_MAIN,
                                                 States::MY_CARDS, States::OPEN_PACKS,
                                                 States::ACCOUNT_MANAGEMENT};

}  // namespace

bool NoAuthStates::mustHaveUserId(std::string_view state) const {
    return !std::ranges::count(WITHOUT_ACCOUNT, state);
}

bool NoAuthStates::mustHaveSecureAuth(std::string_view state) const {
    return mustHaveUserId(state) && !std::ranges::count(WITH_ANY_ACCOUNT, state);
}

}  // namespace quill
