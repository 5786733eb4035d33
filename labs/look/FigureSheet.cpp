// Draws figures as players see them: side by side, the moments of their clips, or on a board.

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <string>
#include <vector>

#include "content/pack/Source.h"
#include "platform/app/NativeStage.h"
#include "platform/display/Container.h"
#include "platform/display/Display.h"
#include "platform/display/Image.h"
#include "platform/skeleton/Armature.h"
#include "platform/skeleton/SkeletonFactory.h"
#include "platform/skeleton/SkeletonReader.h"
#include "tests/platform/display/Context.h"

namespace {

namespace fs = std::filesystem;
using platform::Container;

constexpr char USAGE[] =
    "figure-sheet OUT.png [--clips | --board MAP.jpg] [--size N] NAME...\n"
    "  NAME     the beginning of a skeleton's name in build/content, such as unit-archer\n"
    "  --clips  a row for each clip, with its moments\n"
    "  --board  figures on this map: the blue ones on the left, the red ones on the right\n"
    "  --size N how much larger than on a screen of 1136 x 640 (default: 1)\n";

constexpr double PIECE_SCALE = 1.15;
constexpr int CELL_WIDTH = 116;
constexpr int CELL_HEIGHT = 128;
constexpr std::uint32_t GRASS[] = {0xC3D07E, 0xB3C46B};

struct Wish {
    std::string out;
    std::string board;
    std::vector<std::string> names;
    bool clips = false;
    double size = 1;
};

// The first word that is no option names the output, later ones the figures: "out.png --size 2
// unit-archer" gives one name at size 2. A size that isn't a number counts as 1.
Wish readArguments(int count, char** arguments) {
    Wish wish;
    for (int i = 1; i < count; ++i) {
        const std::string word = arguments[i];
        if (word == "--clips")
            wish.clips = true;
        else if (word == "--board" && i + 1 < count)
            wish.board = arguments[++i];
        else if (word == "--size" && i + 1 < count)
            wish.size = pack::toNumber(arguments[++i]).value_or(1);
        else if (wish.out.empty())
            wish.out = word;
        else
            wish.names.push_back(word);
    }
    return wish;
}

bool isRed(const std::string& figure) { return figure.ends_with("-red"); }

/// A picture of figures, in units of the smallest screen.
class Sheet {
public:
    explicit Sheet(double size) : size_(size) {
        // The ground goes in first, so it lies behind the figures, even where one reaches into the
        // next cell.
        all_->addChild(ground_);
        all_->addChild(figures_);
        all_->setScale(size);
    }

    void read(const fs::path& file) {
        const std::string name = file.stem().string(), bytes = pack::readSource(file);
        // The same bytes are read twice: here for the clips' names and lengths, and by the factory
        // so that add can build the figure by name.
        const auto skeleton = platform::readSkeleton(bytes);
        if (!skeleton || !factory_.parse(bytes, name))
            throw std::runtime_error(name + " is no skeleton");
        names_.push_back(name);
        for (const auto& clip : skeleton->clips) clips_.push_back({name, clip.name, clip.length});
    }

    void showAll() {
        // With 20 figures there are 16 columns, and the 18th stands in column 1 of row 1, counted
        // from 0. The divisions need at least one figure; main stops earlier if no file was found.
        const int columns = std::min(16, int(names_.size()));
        for (std::size_t i = 0; i < names_.size(); ++i)
            addCell(names_[i], "idle", 0, int(i) % columns, int(i) / columns);
        // Rounds the rows up: 20 figures in 16 columns make (20 + 15) / 16 = 2.
        resize(columns * CELL_WIDTH, (int(names_.size()) + columns - 1) / columns * CELL_HEIGHT);
    }

    void showClips() {
        constexpr int MOMENTS = 10;
        // The moments start at 0 and stop short of the end: a clip of length 2 is shown at 0, 0.2
        // and so on to 1.8.
        for (std::size_t row = 0; row < clips_.size(); ++row)
            for (int i = 0; i < MOMENTS; ++i)
                addCell(clips_[row].figure, clips_[row].name, clips_[row].length * i / MOMENTS, i,
                        int(row));
        resize(MOMENTS * CELL_WIDTH, int(clips_.size()) * CELL_HEIGHT);
    }

    void showBoard(const std::string& map) {
        const auto texture = display_.makeTexture(*platform::decodePicture(pack::readSource(map)));
        const auto image = std::make_shared<platform::Image>(*texture);
        image->setScale(0.568);
        image->moveTo(-45.44, -140.08);
        ground_->addChild(image);
        int counts[2] = {};
        for (const std::string& name : names_) {
            // Each side fills columns of five from its outer edge inwards: place 7 is column 1,
            // row 2 for blue and column 7, row 2 for red. Column 4 stays empty, and figures past
            // 20 on a side are left out.
            const int place = counts[isRed(name)]++;
            if (place < 20) addToTile(name, isRed(name) ? 8 - place / 5 : place / 5, place % 5);
        }
        // Figures lower in the picture are nearer and must be drawn over those behind.
        figures_->sortChildren([](const auto& a, const auto& b) { return a.y() < b.y(); });
        resize(1136, 640);
    }

    // Call a show method first, since it sets the picture's size and fills it.
    platform::Bitmap draw() {
        display_.start([this] { return all_; }, {});
        display_.frame(0);
        return display_.screenshot();
    }

private:
    struct Clip {
        std::string figure;
        std::string name;
        double length;
    };

    void resize(int width, int height) { display_.resize(int(width * size_), int(height * size_)); }

    void addCell(const std::string& figure, const std::string& clip, double time, int column,
                 int row) {
        const auto cell =
            std::make_shared<platform::Quad>(CELL_WIDTH, CELL_HEIGHT, GRASS[(column + row) % 2]);
        cell->moveTo(column * CELL_WIDTH, row * CELL_HEIGHT);
        ground_->addChild(cell);
        add(figure, clip, time, (column + 0.5) * CELL_WIDTH, (row + 0.55) * CELL_HEIGHT, 1);
    }

    void addToTile(const std::string& figure, int column, int row) {
        // How far back the figure stands: 0.13 for row 4 and 0.93 for row 0, which gives scales of
        // about 0.98 and 0.85. Far rows are thus smaller and drawn together towards the middle at
        // x = 568.
        const double behind = (5 - row - 0.35) / 5;
        const double scale = std::pow(11 / (11 + behind), 2);
        // 22 / 23 equals 11 / 11.5, the factor at half depth, so a figure in the middle row keeps
        // about its normal size.
        add(figure, "idle", 0, 568 + scale * (column - 4) * 116, 110 + scale * (row + 0.35) * 84,
            scale / std::pow(22 / 23.0, 2));
    }

    void add(const std::string& figure, const std::string& clip, double time, double x, double y,
             double scale) {
        const auto armature = factory_.build(figure);
        armature->play(clip);
        armature->advance(time);
        armature->display()->moveTo(x, y);
        // A negative width mirrors the red ones, so that they face the other way.
        armature->display()->setScaleX(PIECE_SCALE * scale * (isRed(figure) ? -1 : 1));
        armature->display()->setScaleY(PIECE_SCALE * scale);
        figures_->addChild(armature->display());
        armatures_.push_back(armature);
    }

    const double size_;
    // The order of these members matters: display_ takes native_ and factory_ takes display_, so
    // each must exist before the next and outlive it.
    platform::test::Context context_;
    platform::MemoryStage native_;
    platform::Display display_{native_, {}};
    platform::SkeletonFactory factory_{display_};
    std::shared_ptr<Container> all_ = std::make_shared<Container>();
    std::shared_ptr<Container> ground_ = std::make_shared<Container>();
    std::shared_ptr<Container> figures_ = std::make_shared<Container>();
    std::vector<std::shared_ptr<platform::Armature>> armatures_;
    std::vector<std::string> names_;
    std::vector<Clip> clips_;
};

std::vector<fs::path> findFiles(const std::vector<std::string>& names) {
    // Files come in the order of the names. A picture with an .xml file beside it is passed over,
    // and a file that begins with two of the names comes twice. The path is relative, so start the
    // program where build/ lies.
    std::vector<fs::path> files;
    for (const std::string& name : names)
        for (const fs::path& file : pack::filesIn("build/content", ".png"))
            if (file.filename().string().starts_with(name) &&
                !fs::exists(fs::path(file).replace_extension(".xml")))
                files.push_back(file);
    return files;
}

}  // namespace

int main(int count, char** arguments) {
    const Wish wish = readArguments(count, arguments);
    const auto files = findFiles(wish.names);
    if (files.empty()) {
        fmt::print(stderr, "{}", USAGE);
        return 2;
    }
    Sheet sheet(wish.size);
    for (const fs::path& file : files) sheet.read(file);
    // The clips win if a board is given too.
    if (wish.clips)
        sheet.showClips();
    else if (!wish.board.empty())
        sheet.showBoard(wish.board);
    else
        sheet.showAll();
    pack::writeFile(wish.out, platform::encodePng(sheet.draw()));
}
