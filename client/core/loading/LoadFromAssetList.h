#pragma once

#include <functional>
#include <string_view>

#include "base/Inject.h"

namespace quill {

class BoneAssetLoader;
class CardImageRepository;
class ImageLoader;
class MatchContent;
class SoundLoader;
class TextureAtlasLoader;
struct AssetList;

/// Loads what a list names, or releases all that it doesn't.
class LoadFromAssetList {
public:
    /// Calls back, perhaps at once, when all is there or can't be had.
    void execute(const AssetList& list, std::function<void()> done);
    /// Pictures of cards, and single ones, stay.
    void disposeOthers(const AssetList& list);

private:
    Inject<BoneAssetLoader> skeletons_;
    Inject<CardImageRepository> cards_;
    Inject<ImageLoader> images_;
    Inject<MatchContent> content_;
    Inject<SoundLoader> sounds_;
    Inject<TextureAtlasLoader> sheets_;
};

}  // namespace quill
