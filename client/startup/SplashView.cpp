/*
 * Draws what is seen before the game has any assets of its own: a ground, a centred picture and a
 * turning spinner. Pictures are read from the package and uploaded directly. One that can't be
 * read is left out, and the rest works without it.
 */
#include "client/startup/SplashView.h"

#include <numbers>

#include "platform/app/NativeStage.h"
#include "platform/display/Display.h"
#include "platform/display/Image.h"
#include "platform/files/Files.h"

namespace quill {

namespace {

// At 60 frames a second this is a turn of about 0.065 radians a frame.
constexpr double SECONDS_A_TURN = 1.6;
constexpr std::uint32_t BLACK = 0x000000;

}  // namespace

// Returns null when the file is missing, can't be decoded or gets no texture; callers must check
// for it.
std::shared_ptr<platform::Image> readSplashPicture(const StartupMachine& machine,
                                                   const std::string& path) {
    const auto file = machine.packaged.read(path);
    const auto bitmap = file ? platform::decodePicture(*file) : file.error();
    if (!bitmap) return nullptr;
    const auto texture = machine.display.makeTexture(*bitmap);
    if (!texture) return nullptr;
    // Small and few: kept in memory, they are back at once when the GPU has lost them.
    (*texture)->onRestore([lost = texture->get(), bitmap = *bitmap] { lost->upload(bitmap); });
    return std::make_shared<platform::Image>(*texture);
}

LoadingSpinner::LoadingSpinner(const StartupMachine& machine) {
    const auto picture = readSplashPicture(machine, "img/splash/LoadingSpinner.png");
    if (!picture) return;
    // Rotation goes around the pivot, so without this the spinner would swing about its corner.
    picture->setPivot(picture->width() / 2, picture->height() / 2);
    picture->events().listen(platform::DisplayEvent::FRAME, life_,
                             [turning = picture.get()](double seconds) {
                                 // A plain pointer again, because the picture owns this listener.
                                 // The angle grows with the time passed, so the speed does not
                                 // depend on the frame rate.
                                 const double turn = 2 * std::numbers::pi / SECONDS_A_TURN;
                                 turning->setRotation(turning->rotation() + seconds * turn);
                             });
    display_ = picture;
}

void LoadingSpinner::setWidth(double width) {
    if (!display_) return;
    // The bounds are those of the unscaled content, so repeated calls don't add up.
    display_->setScale(width / display_->contentBounds().width);
}

// ground_ reads fillsWidth_, so fillsWidth_ must stay declared before it in the class.
SplashView::SplashView(const StartupMachine& machine, const StartupConfig& config)
    : machine_(machine),
      fillsWidth_(config.isDevice()),
      display_(std::make_shared<platform::Container>()),
      ground_(std::make_shared<platform::Quad>(1, 1, fillsWidth_ ? BLACK : SPLASH_GROUND)),
      picture_(readSplashPicture(machine, config.constrainedSplash ? "img/splash/constrained.png"
                                                                   : "img/splash/full.jpg")) {
    display_->setName("splash");
    display_->addChild(ground_);
    if (picture_) display_->addChild(picture_);
    layOut();
}

SplashView::~SplashView() {
    display_->removeFromParent();
    // The texture was made for this picture alone, and is given back with the splash.
    if (picture_) picture_->texture()->dispose();
    display_->dispose();
}

double SplashView::pictureWidth() const {
    return picture_ ? picture_->width() : machine_.stage.width();
}

void SplashView::layOut() {
    ground_->resize(machine_.stage.width(), machine_.stage.height());
    if (picture_) fitPicture();
}

void SplashView::fitPicture() {
    const double width = machine_.stage.width();
    if (fillsWidth_) {
        picture_->setScale(width / picture_->contentBounds().width);
    } else {
        // Elsewhere the picture keeps to three steps: half size up to a width of 480, double from
        // 2048, its own size between.
        picture_->setScale(width >= 2048 ? 2 : width <= 480 ? 0.5 : 1);
    }
    // Needs the scale set above. A picture 1200 wide in a window of 1000 starts at -100, so both
    // sides lose the same.
    picture_->moveTo((width - picture_->width()) / 2,
                     (machine_.stage.height() - picture_->height()) / 2);
}

}  // namespace quill
