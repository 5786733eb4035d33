/*
 * Turns XML descriptions of skeletons into planned jobs that each yield one PNG with its data
 * packed inside. Reading and drawing are split: SkeletonReader checks a source and builds the JSON
 * description while planning, and makeSkeleton renders pictures, packs the atlas and joins in the
 * description when the job runs. The Skeleton struct carries everything between the two, so a job
 * needs no XML. Its pictures and pivots are matched by index and must grow together.
 */
#include <fmt/format.h>

#include <algorithm>
#include <boost/json.hpp>
#include <cmath>
#include <numbers>
#include <set>

#include "content/pack/Kinds.h"
#include "platform/data/Deflate.h"

namespace pack {

namespace fs = std::filesystem;
namespace json = boost::json;

namespace {

const std::set<std::string> EASES = {"linear",    "hold",      "sineIn",    "sineOut",
                                     "sineInOut", "quadIn",    "quadOut",   "quadInOut",
                                     "backOut",   "bounceOut", "elasticOut"};

/// How a source calls a property of a bone. Sources turn by degrees.
struct Property {
    // The attribute in the XML, while `name` is the key in the JSON. `rest` stands in for an
    // absent attribute of a bone and is in source units, since `factor` is applied to it as well.
    const char* source;
    const char* name;
    double rest;
    double factor;
};

constexpr Property PROPERTIES[] = {
    {"x", "x", 0, 1},
    {"y", "y", 0, 1},
    {"turn", "rotation", 0, std::numbers::pi / 180},
    {"scaleX", "scaleX", 1, 1},
    {"scaleY", "scaleY", 1, 1},
    {"alpha", "alpha", 1, 1},
};

// Keeps four decimals, so a turn of 90 degrees, 1.570796... in radians, is stored as 1.5708.
double rounded(double value) { return std::round(value * 10000) / 10000; }

struct Pivot {
    double x;
    double y;
};

/// What a skeleton's source says, ready to be joined with its atlas.
struct Skeleton {
    std::vector<DrawnRow> pictures;
    std::vector<Pivot> pivots;
    json::object description;
};

class SkeletonReader {
public:
    // The order matters: bones are checked against the picture names and clips against the bone
    // names, so each set must be full before the next step reads it. The default clip is looked up
    // last for the same reason.
    SkeletonReader(const XmlSource& source, pugi::xml_node root, const Drawings& drawings)
        : source_(source) {
        for (const auto row : root.children("Picture")) readPicture(row, drawings);
        const auto bones = root.children("Bone");
        if (std::distance(bones.begin(), bones.end()) != 1)
            source.fail(root, "there must be one <Bone> that holds all others");
        readBone(root.child("Bone"), "");
        for (const auto clip : root.children("Clip")) readClip(clip);
        const std::string first = source.text(root, "default");
        if (!clipNames_.count(first)) source.fail(root, "there is no clip \"" + first + '"');
        // Slots go from the lowest layer to the highest. The sort is stable, so slots of one layer
        // keep the order of their bones in the source: layers 1, 0, 1 come out as the second,
        // first and third slot. The layer itself is then dropped, as the order now tells it.
        std::stable_sort(slots_.begin(), slots_.end(),
                         [](const auto& a, const auto& b) { return a.first < b.first; });
        json::array slots;
        for (auto& [layer, slot] : slots_) slots.push_back(slot);
        skeleton_.description = {
            {"bones", bones_}, {"slots", slots}, {"clips", clips_}, {"defaultClip", first}};
    }

    // Moves the result out, so call it once, as the last use of the reader.
    Skeleton take() { return std::move(skeleton_); }

private:
    void readPicture(pugi::xml_node row, const Drawings& drawings) {
        skeleton_.pictures.push_back(drawRow(source_, row, drawings));
        if (!pictureNames_.insert(skeleton_.pictures.back().name).second)
            source_.fail(row, "this name stands here twice");
        // Without a pivot a picture hangs by its middle, which NAN stands for.
        skeleton_.pivots.push_back(
            {source_.number(row, "pivotX", NAN), source_.number(row, "pivotY", NAN)});
    }

    // Adds the bone before it goes down to its children, so a parent stands ahead of its children
    // in the list. Names must be unique in the whole tree, not just among siblings, because clips
    // find bones by name alone.
    void readBone(pugi::xml_node node, const std::string& parent) {
        const std::string name = source_.text(node, "name");
        if (!boneNames_.insert(name).second) source_.fail(node, "this bone stands here twice");
        json::object bone{{"name", name}, {"parent", parent}};
        for (const Property& property : PROPERTIES)
            bone[property.name] =
                rounded(source_.number(node, property.source, property.rest) * property.factor);
        bones_.push_back(bone);
        // A bone without this attribute gets no slot. One whose attribute is there but empty gets
        // a slot with an empty region and skips the name check.
        if (const auto picture = node.attribute("picture")) {
            if (*picture.value() && !pictureNames_.count(picture.value()))
                source_.fail(node, fmt::format("there is no picture \"{}\"", picture.value()));
            slots_.emplace_back(source_.number(node, "layer", 0),
                                json::object{{"bone", name}, {"region", picture.value()}});
        }
        for (const auto child : node.children("Bone")) readBone(child, name);
    }

    void readClip(pugi::xml_node node) {
        const std::string name = source_.text(node, "name");
        const double length = source_.number(node, "length");
        if (!clipNames_.insert(name).second) source_.fail(node, "this clip stands here twice");
        if (length <= 0) source_.fail(node, "a clip needs a length above 0");
        json::array tracks;
        for (const auto moves : node.children("Move")) {
            const std::string bone = source_.text(moves, "bone");
            if (!boneNames_.count(bone)) source_.fail(moves, "there is no bone \"" + bone + '"');
            for (const Property& property : PROPERTIES) {
                // One <Move> can yield up to six tracks, one for each property that its keys
                // mention. Properties without keys leave no track.
                const json::array keys = readKeys(moves, property, length);
                if (!keys.empty())
                    tracks.push_back({{"bone", bone}, {"property", property.name}, {"keys", keys}});
            }
        }
        clips_.push_back({{"name", name},
                          {"length", length},
                          {"plays", static_cast<int>(source_.number(node, "plays", 0))},
                          {"tracks", tracks}});
    }

    // Gathers the keys of one property; a <Key> without that attribute is passed over, so its time
    // is not checked here. Equal times are allowed: 0, 0.5, 0.5 passes, but a following 0.4 fails.
    // As `last` starts at 0, a negative time fails too, while a key right at `length` is fine.
    json::array readKeys(pugi::xml_node moves, const Property& property, double length) {
        json::array keys;
        double last = 0;
        for (const auto key : moves.children("Key")) {
            if (!key.attribute(property.source)) continue;
            const double at = source_.number(key, "at");
            if (at < last || at > length)
                source_.fail(key, "keys stand by rising time, within the clip");
            last = at;
            const std::string ease = key.attribute("ease").as_string("linear");
            if (!EASES.count(ease)) source_.fail(key, "there is no ease \"" + ease + '"');
            const double value = source_.number(key, property.source) * property.factor;
            // A key is a triple of time, value and ease: turn="90" at="0.5" becomes [0.5, 1.5708,
            // "linear"] when no ease is given.
            keys.push_back(json::array{at, rounded(value), ease});
        }
        return keys;
    }

    // Held by reference, so the source must outlive the reader.
    const XmlSource& source_;
    Skeleton skeleton_;
    json::array bones_, clips_;
    // The layer is kept beside each slot just for sorting.
    std::vector<std::pair<double, json::object>> slots_;
    std::set<std::string> pictureNames_, boneNames_, clipNames_;
};

// A NAN pivot becomes half the frame, divided by 2.0 so that odd sizes keep their half: a frame 41
// wide gives 20.5.
json::object describe(const Region& region, const Pivot& pivot) {
    return {{"name", region.name},
            {"x", region.place.x},
            {"y", region.place.y},
            {"width", region.place.width},
            {"height", region.place.height},
            {"frameX", region.frame.x},
            {"frameY", region.frame.y},
            {"frameWidth", region.frame.width},
            {"frameHeight", region.frame.height},
            {"pivotX", std::isnan(pivot.x) ? region.frame.width / 2.0 : pivot.x},
            {"pivotY", std::isnan(pivot.y) ? region.frame.height / 2.0 : pivot.y}};
}

/// So far the edge of a piece lies around it; the board draws pieces at about 0.7 of their size.
constexpr int EDGE = 3;

/// Only what can act gets an edge.
bool hasEdge(const std::string& skeleton) {
    return skeleton.starts_with("unit-") || skeleton.starts_with("building-");
}

std::vector<Product> makeSkeleton(const std::string& name, const Skeleton& skeleton) {
    std::vector<Region> regions;
    std::vector<Pivot> pivots;
    for (std::size_t i = 0; i < skeleton.pictures.size(); ++i) {
        const DrawnRow& row = skeleton.pictures[i];
        const Picture picture = render(row.svg);
        // Place and frame start out empty; describe reads them, so it has to run after packAtlas.
        regions.push_back({row.name, picture, {}, {}});
        pivots.push_back(skeleton.pivots[i]);
        if (!hasEdge(name)) continue;
        regions.push_back({row.name + ".edge", picture.silhouette(EDGE), {}, {}});
        // The shift keeps edge and picture on the same point: a pivot of 10, 12 becomes 13, 15.
        // NAN plus EDGE is still NAN, so a picture without a pivot gets an edge that hangs by the
        // middle of its own frame.
        pivots.push_back({pivots.back().x + EDGE, pivots.back().y + EDGE});
    }
    const Picture atlas = packAtlas(regions);
    json::array described;
    for (std::size_t i = 0; i < regions.size(); ++i)
        described.push_back(describe(regions[i], pivots[i]));
    json::object whole{{"regions", described}};
    for (const auto& part : skeleton.description) whole[part.key()] = part.value();
    return {{name + ".png", toPng(atlas, {"skEl", platform::deflate(json::serialize(whole))})}};
}

}  // namespace

// All reading happens here, so a faulty source fails while planning and not inside the job. The
// job copies name and skeleton, because the source and its nodes may be gone when it runs.
void planSkeleton(const std::string& name, const XmlSource& source, pugi::xml_node root,
                  const Drawings& drawings, Plan& plan) {
    const Skeleton skeleton = SkeletonReader(source, root, drawings).take();
    // Whatever makeSkeleton uses from the source must go into this sum; a new field of Skeleton
    // that is left out could change without the fingerprint noticing.
    Fingerprint sum;
    sum.add(json::serialize(skeleton.description));
    for (const DrawnRow& row : skeleton.pictures) sum.add(row.name).add(row.svg);
    for (const Pivot& pivot : skeleton.pivots) sum.add(fmt::format("{},{}", pivot.x, pivot.y));
    plan.pictures.insert(name);
    plan.jobs.push_back(
        {"skeleton " + name, sum.text(), [=] { return makeSkeleton(name, skeleton); }});
}

void planSkeletons(const fs::path& sources, const Drawings& drawings, Plan& plan) {
    for (const fs::path& file : filesIn(sources / "skeletons", ".xml")) {
        plan.attempt([&] {
            const XmlSource source(file);
            planSkeleton(file.stem().string(), source, source.root("Skeleton"), drawings, plan);
        });
    }
}

}  // namespace pack
