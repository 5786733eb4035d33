#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/Injector.h"
#include "base/MultiLoadCallback.h"
#include "client/controller/BusDispatcher.h"
#include "client/controller/View.h"
#include "client/ui/Composer.h"
#include "client/ui/Dock.h"
#include "client/views/ViewNeeds.h"

namespace platform {
class Display;
}

namespace quill {

class CMSSwitcher;
class DialogPopupController;
class Scroller;
class SoundSystem;
class StateController;
class UIScaling;

/// The base of every screen, popup and panel. It says in init() what it needs and where it docks,
/// loads that, describes in compose() what one sees, and then tells that it is loaded.
///
/// Its origin is the dock point, and everything inside is placed in design units around it: the
/// view alone is scaled to the screen, also when that changes.
class ViewComponent : public View, public BusDispatcher, protected Composer {
public:
    ViewComponent();
    ~ViewComponent() override;
    void postConstruct();

    bool isLoaded() const override { return loaded_; }
    void disposeUnusedAssets() override;
    void dispose() override;

    /// Places and scales the view for the present screen, with all views inside.
    void updateDock();

    /// Ends when the view is disposed of, however long somebody holds it after that.
    const platform::Lifetime& life() const { return BusDispatcher::life_; }

protected:
    /// Names what the view needs before it is drawn. The data of a popup aren't there yet.
    virtual void init() {}
    /// Fills the view; everything that it needs is loaded.
    virtual void compose() = 0;
    /// The view has told that it is loaded.
    virtual void loaded() {}

    // For init().
    void dock(Dock dock) { dock_ = dock; }
    void preloadSheet(const std::string& name);
    void preloadImage(const std::string& path);
    /// The same for a picture that the content names and that may be missing: addPicture() gives
    /// nothing then.
    void preloadIfThere(const std::string& path);
    void preloadBone(const std::string& name);
    /// The latest content version: cmsVersion() from compose() on.
    void requireCms();
    /// That version is known, and what it names can be preloaded as in init().
    virtual void onContent() {}
    /// All files of the content: without them the view gives way to their download, unless the
    /// player is still in the lessons.
    void requireDLC() { needsDownloads_ = true; }
    /// Anything else that the view waits for, until completeLoadStep() names it.
    void addLoadStep(std::string_view step) { gate_.add(step); }
    void completeLoadStep(std::string_view step) { gate_.completeItem(step); }
    /// For who loads it: completes the step, or abandons the view when there are no data.
    std::function<void(bool success)> completeOrAbandon(const char* step);

    /// What still has to happen between compose() and the view's being loaded; the same steps.
    void addStepAfterDrawing(std::string_view step) { lastGate_.add(step); }
    void completeStepAfterDrawing(std::string_view step) { lastGate_.completeItem(step); }

    /// A view inside this one, with a load of its own. It lies above what is there now, and is seen
    /// when it is loaded. This view waits for it when it was added in init().
    template <class Class>
    std::shared_ptr<Class> addComponent() {
        auto component = injector_->instantiate<Class>();
        addLoading(component);
        return component;
    }

    const std::string& cmsVersion() const { return cmsVersion_; }
    /// Something that the view needs can't be had: it goes, and the screen before it stays.
    virtual void abandon();

    /// The part of the stage that the game uses, in this view's units.
    platform::Rectangle screen() const;

    /// Whether who opened this window has set that option.
    bool hasOption(std::string_view name) const;

    using Say = std::function<void(const std::string& text)>;
    /// Says the words again and again, with one dot more or none, so that one sees that the game
    /// is at work.
    void sayWithDots(const std::string& words, const Say& say, std::size_t dots = 3);
    void endDots() { cancel(&ViewComponent::sayWithDots); }

    void fadeIn(const Fade& fade);
    void fadeOut(const Fade& fade, std::function<void()> callback);
    /// Black over the whole screen and all that was drawn so far. It takes all touches.
    std::shared_ptr<platform::DisplayObject> addShroud(const Shroud& shroud);
    /// Adds the object on top and keeps it as large as the screen.
    void addCover(std::shared_ptr<platform::DisplayObject> cover);
    /// A loaded picture below everything, as large as it takes to cover the screen. Nothing comes
    /// of one that isn't loaded. What is too high for the screen is cut off in the middle or, where
    /// it is held, at the other end.
    void addBackground(const std::string& path, Dock held = Dock::CENTER);
    /// Parts around a point of the screen, which they keep to when the window changes.
    std::shared_ptr<Group> addDocked(Dock dock);
    /// The way back, in the upper left corner of the screen.
    std::shared_ptr<BitmapTextButton> addWayBack(Click back, std::string_view key = "backButton");
    /// Lets a list reach down to the lower edge of the screen, less so many design units.
    void extendToBottom(std::shared_ptr<Scroller> list, double margin = 0);

    Inject<Injector> injector_;
    Inject<DialogPopupController> dialogs_;
    Inject<platform::Display> display_;
    Inject<SoundSystem> sound_;
    Inject<StateController> states_;
    Inject<UIScaling> scaling_;

private:
    void load(const ViewNeeds::Need& need);
    void loadContent();
    void addLoading(const std::shared_ptr<ViewComponent>& component);
    void firstFrame();
    void onReady();
    bool givesWayToDownload();
    /// False when it has to wait for assets once more.
    bool composeOrAbandon();
    bool reloadsLostAssets();
    void onComposed();
    bool isInsideView() const;
    /// Fits what is as large as the screen.
    void placeCovers();

    Inject<CMSSwitcher> cms_;
    ViewNeeds needs_;
    Dock dock_ = Dock::CENTER;
    bool needsDownloads_ = false;
    MultiLoadCallback gate_;      // before compose()
    MultiLoadCallback lastGate_;  // after it
    bool loaded_ = false;
    int reloads_ = 0;
    std::string cmsVersion_;
    std::vector<std::shared_ptr<ViewComponent>> components_;
    std::vector<std::shared_ptr<platform::DisplayObject>> covers_;
    std::vector<std::pair<std::shared_ptr<Scroller>, double>> longLists_;
    std::vector<std::pair<std::shared_ptr<Group>, Dock>> docked_;
};

}  // namespace quill
