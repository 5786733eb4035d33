/*
 * Keeps the list of asset files a view depends on. Each add takes a reference on the queue that
 * loads the file and records queue and name together; lost() later asks that same queue whether
 * the file is still there, and release() gives the references back.
 */
#include "client/views/ViewNeeds.h"

#include <algorithm>

#include "client/core/loading/DLCManager.h"
#include "client/core/tutorial/TutorialProgress.h"
#include "client/framework/assets/BoneAssetLoader.h"
#include "client/framework/assets/ImageLoader.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "rules/play/tutorial/NuxModel.h"

namespace quill {

ViewNeeds::Need ViewNeeds::add(AssetQueue& loader, const std::string& name, bool mayLack) {
    loader.addReference(name);
    // Names are not merged: one added twice takes two references and leaves two entries, which
    // release() then balances.
    needs_.push_back({&loader, name, mayLack});
    return needs_.back();
}

ViewNeeds::Need ViewNeeds::addSheet(const std::string& name) { return add(*sheets_, name); }
ViewNeeds::Need ViewNeeds::addBones(const std::string& name) { return add(*bones_, name); }
ViewNeeds::Need ViewNeeds::addImage(const std::string& path, bool mayLack) {
    return add(*images_, path, mayLack);
}

std::vector<ViewNeeds::Need> ViewNeeds::lost() const {
    std::vector<Need> lost;
    std::ranges::copy_if(needs_, std::back_inserter(lost), [](const Need& need) {
        return !need.mayLack && !need.loader->has(need.name);
    });
    return lost;
}

void ViewNeeds::release() {
    for (const Need& need : needs_) need.loader->removeReference(need.name);
}

void ViewNeeds::releaseOtherSheets() const { sheets_->disposeOthers({}); }

bool ViewNeeds::lacksDownloads() const {
    // False until the tutorial matches are complete, even with downloads missing.
    return tutorial_->isAllTutorialMatchComplete() && !downloads_->isComplete() &&
           !lessons_->doingPacksTutorial;
}

void ViewNeeds::download() const { downloads_->downloadMissingDLC(); }

}  // namespace quill
