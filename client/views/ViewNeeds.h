#pragma once

#include <string>
#include <vector>

#include "base/Inject.h"

namespace quill {

class AssetQueue;
class BoneAssetLoader;
class DLCManager;
class FontStrategy;
class ImageLoader;
class NuxModel;
class TextureAtlasLoader;
class TutorialProgress;

/// The files that a view can't be drawn without. It holds on to them until it goes.
class ViewNeeds {
public:
    struct Need {
        AssetQueue* loader;
        std::string name;
        bool mayLack = false;
    };
    Need addSheet(const std::string& name);
    Need addImage(const std::string& path, bool mayLack);
    Need addBones(const std::string& name);
    /// Those that another screen has released since they were loaded.
    std::vector<Need> lost() const;
    void release();
    void releaseOtherSheets() const;
    FontStrategy& letters() const { return *letters_; }

    /// Whether files of the content have to be downloaded first, which lessons never wait for.
    bool lacksDownloads() const;
    void download() const;

private:
    Need add(AssetQueue& loader, const std::string& name, bool mayLack = false);

    Inject<BoneAssetLoader> bones_;
    Inject<DLCManager> downloads_;
    Inject<FontStrategy> letters_;
    Inject<ImageLoader> images_;
    Inject<NuxModel> lessons_;
    Inject<TextureAtlasLoader> sheets_;
    Inject<TutorialProgress> tutorial_;
    std::vector<Need> needs_;
};

}  // namespace quill
