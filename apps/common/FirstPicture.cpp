/*
 * Fills the display with one picture, or with a plain rectangle when the picture can't be had. The
 * constructor gives the display a function that builds the root; that function loads the picture,
 * fits it to the display and has it fitted again on each resize.
 */
#include "apps/common/Client.h"
#include "apps/common/Machine.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"

namespace apps {
namespace {

constexpr std::string_view PICTURE = "img/splash/full.jpg";

/// Shows the splash picture until the game's own screens stand here.
class FirstPicture : public Client {
public:
    explicit FirstPicture(Machine& machine) : machine_(machine) {
        machine.display.start([this] { return makeRoot(); }, [] {});
    }

    void frame(double) override {}
    std::string state() const override { return machine_.display.root() ? "splash" : ""; }
    std::string sockets() const override { return "none"; }

private:
    std::shared_ptr<platform::Container> makeRoot() {
        auto root = std::make_shared<platform::Container>();
        auto picture = load();
        picture->setName("splash");
        root->addChild(picture);
        fit(*picture);
        machine_.display.listen(platform::DisplayLayerEvent::RESIZED, picture->life(),
                                [this, picture = picture.get()] { fit(*picture); });
        return root;
    }

    std::shared_ptr<platform::DisplayObject> load() {
        if (const auto file = machine_.devices.packaged->read(PICTURE)) {
            if (const auto bitmap = platform::decodePicture(*file)) {
                // The restore callback keeps a copy of the bitmap to upload again, but only a raw
                // pointer to the texture, as a shared one would make the texture own itself.
                if (const auto texture = machine_.display.makeTexture(*bitmap)) {
                    (*texture)->onRestore(
                        [texture = texture->get(), bitmap = *bitmap] { texture->upload(bitmap); });
                    return std::make_shared<platform::Image>(*texture);
                }
            }
        }
        return std::make_shared<platform::Quad>(1136, 640, 0x6B4626);
    }

    // Fills the width and centres the height: 1136 x 640 on a display of 2272 x 1440 gets scale 2,
    // is then 1280 high and starts at y = 80. On a lower display y turns negative and both edges
    // are cut alike.
    void fit(platform::DisplayObject& picture) {
        // Back to 1 first, since width() counts the present scale and a second fit would build on
        // the first.
        picture.setScale(1);
        picture.setScale(machine_.display.width() / picture.width());
        picture.setY((machine_.display.height() - picture.height()) / 2);
    }

    Machine& machine_;
};

}  // namespace

std::unique_ptr<Client> makeClient(Machine& machine) {
    return std::make_unique<FirstPicture>(machine);
}

}  // namespace apps
