#pragma once

namespace test {
class Client;
}

namespace lab {

/// Gives a client without a screen all the screens and windows that its core opens. They are empty,
/// and loaded as soon as they are made.
void addBareRooms(test::Client& client);

}  // namespace lab
