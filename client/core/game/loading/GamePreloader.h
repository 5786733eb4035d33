#pragma once

#include <functional>

#include "framework/injector/Inject.h"
#include "framework/util/MultiLoadCallback.h"

namespace client {

class BoneAssetLoader;
class CardFeedback;
class CurrentPlayer;
class ImageLoader;
class MatchModel;
class TextureAtlasLoader;

/// Reads ahead what a match may show at any moment, so that it never stutters. Pieces are read when
/// they come to the board.
class GamePreloader {
public:
    /// Calls back when all is there, or can't be had.
    void execute(std::function<void()> done);

private:
    void loadCards();

    Inject<BoneAssetLoader> bones_;
    Inject<CardFeedback> cards_;
    Inject<CurrentPlayer> player_;
    Inject<ImageLoader> images_;
    Inject<MatchModel> match_;
    Inject<TextureAtlasLoader> sheets_;
    MultiLoadCallback gate_;
};

}  // namespace client
