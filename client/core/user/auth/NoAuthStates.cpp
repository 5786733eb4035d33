#include "core/user/auth/NoAuthStates.h"

#include <algorithm>

#include "controller/bus/States.h"
#include "framework/injector/ClassInfo.h"

namespace client {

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

}  // namespace client
