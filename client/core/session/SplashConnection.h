#pragma once

namespace quill {

/// What the connections want of the first screen: while it only waits for the player, no server is
/// needed.
class SplashConnection {
public:
    virtual ~SplashConnection() = default;

    /// Whether it leads a new player straight into the first match.
    virtual bool startNux() const = 0;
    /// Whether it loads a player's data.
    virtual bool needConnection() const = 0;
    /// The account is played elsewhere: only the player can want it back.
    virtual void waitForPlayer() = 0;
};

}  // namespace quill
