// Draws figures as players see them: side by side on the board, or the moments of their clips.

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <string>
#include <vector>

#include "content/pack/Source.h"
#include "platform/app/NativeStage.h"
#include "platform/display/Container.h"
#include "platform/display/Context.h"
#include "platform/display/Display.h"
#include "platform/display/Image.h"
#include "platform/skeleton/Armature.h"
#include "platform/skeleton/SkeletonFactory.h"
#include "platform/skeleton/SkeletonReader.h"

namespace {

namespace fs = std::filesystem;

constexpr char USAGE[] =
    "figure-sheet OUT.png [--clips] [--size N] NAME...\n"
    "  NAME     the beginning of a skeleton's name in build/content, such as unit-archer\n"
    "  --clips  a row for each clip, with its moments\n"
    "  --size N how much larger than on a screen 1136 pixels wide (default: 1)\n";

constexpr double PIECE_SCALE = 1.15;
constexpr int TILE_WIDTH = 116;
constexpr int TILE_HEIGHT = 128;  // higher than on the board, so that all of a figure is seen
constexpr std::uint32_t GRASS[] = {0xC3D07E, 0xB3C46B};

struct Wish {
    std::string out;
    std::vector<std::string> names;
    bool clips = false;
    double size = 1;
};

Wish readArguments(int count, char** arguments) {
    Wish wish;
    for (int i = 1; i < count; ++i) {
        const std::string word = arguments[i];
        if (word == "--clips")
            wish.clips = true;
        else if (word == "--size" && i + 1 < count)
            wish.size = pack::toNumber(arguments[++i]).value_or(1);
        else if (wish.out.empty())
            wish.out = word;
        else
            wish.names.push_back(word);
    }
    return wish;
}

/// One figure at one moment.
struct Moment {
    std::string figure;
    std::string clip;
    double time;
};

class Sheet {
public:
    Sheet(const std::vector<fs::path>& files, const Wish& wish)
        : clips_(wish.clips), size_(wish.size) {
        for (const fs::path& file : files) read(file);
        const int rows = (int(moments_.size()) + columns() - 1) / columns();
        display_.resize(int(columns() * TILE_WIDTH * size_), int(rows * TILE_HEIGHT * size_));
        board_->addChild(ground_);
        board_->addChild(figures_);
        for (std::size_t i = 0; i < moments_.size(); ++i)
            place(moments_[i], int(i) % columns(), int(i) / columns());
    }

    platform::Bitmap draw() {
        display_.start([this] { return board_; }, {});
        display_.frame(0);
        return display_.screenshot();
    }

private:
    int columns() const { return clips_ ? 10 : std::min(16, std::max(1, int(moments_.size()))); }

    void read(const fs::path& file) {
        const std::string name = file.stem().string(), bytes = pack::readSource(file);
        const auto skeleton = platform::readSkeleton(bytes);
        if (!skeleton || !factory_.parse(bytes, name))
            throw std::runtime_error(name + " is no skeleton");
        if (!clips_) moments_.push_back({name, "idle", 0});
        if (!clips_) return;
        for (const auto& clip : skeleton->clips)
            for (int i = 0; i < columns(); ++i)
                moments_.push_back({name, clip.name, clip.length * i / columns()});
    }

    void place(const Moment& moment, int column, int row) {
        const auto tile = std::make_shared<platform::Container>();
        tile->addChild(
            std::make_shared<platform::Quad>(TILE_WIDTH, TILE_HEIGHT, GRASS[(column + row) % 2]));
        tile->moveTo(column * TILE_WIDTH * size_, row * TILE_HEIGHT * size_);
        tile->setScale(size_);
        ground_->addChild(tile);

        const auto armature = factory_.build(moment.figure);
        armature->play(moment.clip);
        armature->advance(moment.time);
        const bool mirrored = moment.figure.ends_with("-red");
        armature->display()->moveTo((column + 0.5) * TILE_WIDTH * size_,
                                    (row + 0.55) * TILE_HEIGHT * size_);
        armature->display()->setScaleX(PIECE_SCALE * size_ * (mirrored ? -1 : 1));
        armature->display()->setScaleY(PIECE_SCALE * size_);
        figures_->addChild(armature->display());
        armatures_.push_back(armature);
    }

    const bool clips_;
    const double size_;
    platform::test::Context context_;
    platform::MemoryStage native_;
    platform::Display display_{native_, {}};
    platform::SkeletonFactory factory_{display_};
    std::shared_ptr<platform::Container> board_ = std::make_shared<platform::Container>();
    std::shared_ptr<platform::Container> ground_ = std::make_shared<platform::Container>();
    std::shared_ptr<platform::Container> figures_ = std::make_shared<platform::Container>();
    std::vector<std::shared_ptr<platform::Armature>> armatures_;
    std::vector<Moment> moments_;
};

std::vector<fs::path> findFiles(const std::vector<std::string>& names) {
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
    pack::writeFile(wish.out, platform::encodePng(Sheet(files, wish).draw()));
}
