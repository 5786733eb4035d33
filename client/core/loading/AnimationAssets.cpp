/*
 * Turns names from the animation and effect tables into file names, which it adds to a caller's
 * AssetList. Lists only grow here, and their sets drop duplicates, so the same asset may be added
 * by several cards or pieces.
 */
#include "client/core/loading/AnimationAssets.h"

#include "client/core/loading/AssetList.h"
#include "client/core/looks/LookTables.h"

namespace quill {

INJECTABLE(AnimationAssets)

void AssetList::add(const AssetList& other) {
    // Walks over the members by pointer; a new set in AssetList has to be named here too, or
    // merging would lose it.
    for (Names AssetList::*names : {&AssetList::sheets, &AssetList::skeletons, &AssetList::sounds,
                                    &AssetList::images, &AssetList::cards})
        (this->*names).insert((other.*names).begin(), (other.*names).end());
}

void AnimationAssets::addAnimation(std::string_view name, bool isFoil, AssetList& list) const {
    const AnimationData* row = animations_->getData(name);
    if (!row) return;
    // Decided for each file: a row with a foil sheet but no foil skeleton gives the foil sheet
    // with the usual skeleton.
    const auto choose = [&](const std::string& usual, const std::string& foil) {
        return isFoil && !foil.empty() ? foil : usual;
    };
    list.sheets.insert(choose(row->sheet, row->foilSheet));
    list.skeletons.insert(choose(row->boneAnimation, row->foilBoneAnimation));
    list.sounds.insert(row->sound);
}

void AnimationAssets::addEffectSprite(std::string_view name, AssetList& list) const {
    const EffectSpriteData* row = effects_->getData(name);
    if (!row) return;
    list.sheets.insert(row->sheet);
    list.skeletons.insert(row->boneAnimation);
}

}  // namespace quill
