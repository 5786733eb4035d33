#include "platform/display/Display.h"

#include <optional>

#include "platform/app/NativeStage.h"
#include "platform/display/AnimationClock.h"
#include "platform/display/Container.h"
#include "platform/display/Scene.h"
#include "platform/display/StatisticsPanel.h"
#include "platform/display/TouchInput.h"
#include "platform/display/gpu/Gpu.h"

namespace platform {

struct Display::Parts {
    Parts(NativeStage& native, const DisplayOptions& options);

    std::shared_ptr<DisplayObject> find(Point point) const;

    Scene scene;
    int width;
    int height;
    bool stopped = false;
    bool started = false;
    const std::shared_ptr<Container> stage = std::make_shared<Container>();
    const std::shared_ptr<Container> overlay = std::make_shared<Container>();
    DisplayObject* const drawn[2] = {stage.get(), overlay.get()};
    std::shared_ptr<Container> root;
    std::shared_ptr<StatisticsPanel> panel;
    std::function<std::shared_ptr<Container>()> makeRoot;
    std::function<void()> ready;
    Gpu gpu;
    std::optional<Error> failure;  // of the GPU
    Statistics statistics;
    AnimationClock animations;
    TouchInput touches;
    Lifetime life;
};

Display::Parts::Parts(NativeStage& native, const DisplayOptions& options)
    : width(native.width()),
      height(native.height()),
      gpu(options.gpu, [this] { scene.changed = true; }),
      touches(
          native, [this](Point point) { return find(point); }, options.mouse) {
    if (options.gpu && !gpu.isThere()) failure = Error{"there is no GPU context to draw with"};
    stage->setName("stage");
    overlay->setName("overlay");
    if (options.statistics) panel = std::make_shared<StatisticsPanel>();
}

std::shared_ptr<DisplayObject> Display::Parts::find(Point point) const {
    if (DisplayObject* hit = overlay->hitTest(point)) return hit->shared_from_this();
    if (DisplayObject* hit = stage->hitTest(point)) return hit->shared_from_this();
    return stage;
}

std::shared_ptr<DisplayObject> Display::find(Point stage) const { return parts_->find(stage); }

Display::Display(NativeStage& native, DisplayOptions options)
    : parts_(std::make_unique<Parts>(native, options)) {
    auto& p = *parts_;
    p.stage->tellMove(&p.scene);
    p.overlay->tellMove(&p.scene);
    if (p.panel) p.overlay->addChild(p.panel);
    native.listen(StageEvent::RESIZED, p.life,
                  [this, &native] { resize(native.width(), native.height()); });
    native.listen(StageEvent::EXPOSED, p.life, [&p] { p.scene.changed = true; });
}

Display::~Display() {
    // Told to nobody: whoever listens may be half gone as well.
    DisplayObject::Objects unheard;
    for (DisplayObject* object : parts_->drawn) object->enter(nullptr, unheard);
}

void Display::start(std::function<std::shared_ptr<Container>()> makeRoot,
                    std::function<void()> ready) {
    parts_->makeRoot = std::move(makeRoot);
    parts_->ready = std::move(ready);
}

const std::shared_ptr<Container>& Display::stage() const { return parts_->stage; }
const std::shared_ptr<Container>& Display::root() const { return parts_->root; }
const std::shared_ptr<Container>& Display::overlay() const { return parts_->overlay; }
AnimationClock& Display::animations() { return parts_->animations; }

bool Display::hasContext() const { return parts_->started && !parts_->failure; }

void Display::stop() {
    parts_->stopped = true;
    parts_->touches.setEnabled(false);
}

void Display::resume() {
    parts_->stopped = false;
    parts_->scene.changed = true;
    parts_->touches.setEnabled(true);
}

bool Display::isStopped() const { return parts_->stopped; }

void Display::resize(int width, int height) {
    if (width == parts_->width && height == parts_->height) return;
    parts_->width = width;
    parts_->height = height;
    parts_->scene.changed = true;
    send(DisplayLayerEvent::RESIZED);
}

int Display::width() const { return parts_->width; }
int Display::height() const { return parts_->height; }

void Display::frame(double seconds) {
    auto& p = *parts_;
    if (p.stopped) return;
    if (p.makeRoot) begin();
    p.touches.frame(seconds, p.scene.changed);
    p.scene.frame(seconds);
    p.animations.advance(seconds);
    if (!p.panel) return;
    p.panel->moveTo(0, (p.height - p.panel->height()) / 2);
    p.panel->count(seconds, statistics());
}

void Display::begin() {
    auto& p = *parts_;
    const auto makeRoot = std::exchange(p.makeRoot, nullptr);
    const auto ready = std::exchange(p.ready, nullptr);
    p.started = true;
    if (p.failure) return send(DisplayLayerEvent::SURFACE_ERROR, *p.failure);
    send(DisplayLayerEvent::CONTEXT_CREATED);
    p.root = makeRoot();
    p.stage->addChildAt(p.root, 0);
    send(DisplayLayerEvent::ROOT_CREATED);
    if (ready) ready();
}

bool Display::render() {
    auto& p = *parts_;
    if (p.stopped || !p.gpu.isThere()) return false;
    if (!p.scene.changed && !p.gpu.hasOldFilters()) return false;
    p.scene.changed = false;
    const Gpu::Effort effort = p.gpu.draw(p.drawn, p.width, p.height);
    p.statistics.drawCalls = effort.drawCalls;
    p.statistics.quads = effort.patches;
    return true;
}

Result<std::shared_ptr<Texture>> Display::makeTexture(const Bitmap& bitmap,
                                                      TextureOptions options) {
    if (bitmap.pixels.size() != std::size_t(4) * bitmap.width * bitmap.height) {
        return Error{"the picture has not as many pixels as it says"};
    }
    auto gpu = parts_->gpu.textures().make(bitmap.width, bitmap.height, options);
    if (!gpu) return gpu.error();
    (*gpu)->upload(bitmap);
    return Texture::whole(*gpu);
}

Result<std::shared_ptr<Texture>> Display::photograph(DisplayObject& object, int width, int height) {
    auto gpu = parts_->gpu.textures().make(width, height, {});
    if (!gpu) return gpu.error();
    DisplayObject* const objects[] = {&object};
    parts_->gpu.draw(objects, *gpu);
    return Texture::whole(*gpu);
}

Bitmap Display::screenshot() {
    Bitmap bitmap = parts_->gpu.photograph(parts_->drawn, parts_->width, parts_->height);
    // The screen is black where nothing is drawn.
    for (std::size_t i = 3; i < bitmap.pixels.size(); i += 4) bitmap.pixels[i] = '\xFF';
    return bitmap;
}

void Display::loseContext() {
    auto& p = *parts_;
    p.scene.changed = true;
    if (const Done renewed = p.gpu.renewContext(); !renewed) {
        p.failure = renewed.error();
        return send(DisplayLayerEvent::SURFACE_ERROR, *p.failure);
    }
    if (p.started) send(DisplayLayerEvent::CONTEXT_CREATED);
    p.gpu.textures().restoreAll();
}

Display::Statistics Display::statistics() const {
    Statistics statistics = parts_->statistics;
    statistics.textureBytes = parts_->gpu.textures().bytes();
    return statistics;
}

}  // namespace platform
