/*
 * Pulls the description of a skeleton out of a PNG file and builds SkeletonData from it, checking
 * values on the way. readSkeleton() leads the data through: the chunks are walked and their
 * checksums compared, the content of the "skEl" chunk is inflated and parsed as JSON, and Reader
 * goes through the lists of the result. The helpers that fetch a text, list or number throw Damage
 * at the first bad value. readSkeleton() catches it and turns its reason into an Error, so the
 * caller learns of damage through the Result.
 */
#include "platform/skeleton/SkeletonReader.h"

#include <fmt/format.h>
#include <zlib.h>

#include <algorithm>
#include <cmath>
#include <set>

#include "platform/data/Deflate.h"
#include "platform/data/Json.h"

namespace platform {

namespace {

// 16 MiB. A small chunk may unpack into something huge, so inflate() is given this limit.
constexpr std::size_t LARGEST_DESCRIPTION = 16 << 20;
/// No honest skeleton comes near these; they keep all products of the numbers finite.
constexpr double LARGEST_NUMBER = 100'000;
constexpr double LARGEST_SCALE = 1000;
// The first bone counts as 1.
constexpr int DEEPEST_BONE = 64;
// Holds for one list at a time: 4000 clips may have 4000 tracks each.
constexpr std::size_t LONGEST_LIST = 4000;

// These are the members of a bone's row as well as the values of a track's "property". readBone()
// asks for each of them, so a new entry here is demanded of every bone in a file.
constexpr std::pair<std::string_view, BoneProperty> PROPERTIES[] = {
    {"x", BoneProperty::X},
    {"y", BoneProperty::Y},
    {"rotation", BoneProperty::ROTATION},
    {"scaleX", BoneProperty::SCALE_X},
    {"scaleY", BoneProperty::SCALE_Y},
    {"alpha", BoneProperty::ALPHA},
};

// "hold" is a known name with an empty value: it gets through named() and makes
// SkeletonTrack::at() keep the value until the next key.
constexpr std::pair<std::string_view, std::optional<Ease>> EASES[] = {
    {"linear", Ease::LINEAR},          {"hold", std::nullopt},
    {"sineIn", Ease::SINE_IN},         {"sineOut", Ease::SINE_OUT},
    {"sineInOut", Ease::SINE_IN_OUT},  {"quadIn", Ease::QUAD_IN},
    {"quadOut", Ease::QUAD_OUT},       {"quadInOut", Ease::QUAD_IN_OUT},
    {"backOut", Ease::BACK_OUT},       {"bounceOut", Ease::BOUNCE_OUT},
    {"elasticOut", Ease::ELASTIC_OUT},
};

constexpr std::string_view SIGNATURE = "\x89PNG\r\n\x1A\n";
constexpr std::size_t TYPE = 4;
constexpr std::size_t AROUND = 12;  // length, type and checksum
constexpr std::size_t HEADER = 13;

// The highest byte comes first: 00 00 01 02 gives 258. Without the cast to an unsigned type, a
// byte from 0x80 on could count as negative and fill the higher bits with ones.
std::uint32_t readNumber(BytesView bytes) {
    std::uint32_t number = 0;
    for (const char byte : bytes.substr(0, 4))
        number = number << 8 | static_cast<std::uint8_t>(byte);
    return number;
}

// The checksum of a PNG chunk covers its type and content, but not its length.
bool isWhole(BytesView typeAndContent, std::uint32_t checksum) {
    const auto* bytes = reinterpret_cast<const Bytef*>(typeAndContent.data());
    return crc32_z(0, bytes, typeAndContent.size()) == checksum;
}

// Stays 0 x 0 when no fitting IHDR chunk is found; then readRegion() lets no region have any width
// or height.
struct PngSize {
    int width = 0;
    int height = 0;
};

struct PngChunks {
    PngSize size;
    BytesView content;  // of the chunk that was asked for; lies in the file's bytes
};

/// Walks through the whole file, so that a cut or changed one is found before anything is made of
/// it, and finds the first chunk of the type.
Result<PngChunks> readPngChunks(BytesView file, std::string_view type) {
    if (!file.starts_with(SIGNATURE)) return Error{"not a PNG file"};
    PngChunks found;
    std::optional<BytesView> content;
    for (BytesView rest = file.substr(SIGNATURE.size()); rest.size() >= AROUND;) {
        const std::size_t length = readNumber(rest);
        // The loop runs only with at least 12 bytes left, so the subtraction can't wrap round.
        // With 50 bytes left, a length of 100 is more than 38 and the file counts as cut off.
        if (length > rest.size() - AROUND) break;
        // A chunk is 4 bytes of length, 4 of type, the content and 4 of checksum. The view leaves
        // out the length, and the checksum stands at 8 + length.
        const BytesView chunk = rest.substr(4, TYPE + length);
        if (!isWhole(chunk, readNumber(rest.substr(8 + length))))
            return Error{fmt::format("wrong checksum at byte {}", rest.data() - file.data())};
        rest.remove_prefix(AROUND + length);

        const BytesView name = chunk.substr(0, TYPE);
        const BytesView inside = chunk.substr(TYPE);
        if (name == "IHDR" && length == HEADER)
            found.size = {static_cast<int>(readNumber(inside)),
                          static_cast<int>(readNumber(inside.substr(4)))};
        // Later chunks of the same type are passed over, but their checksums still count.
        if (name == type && !content) content = inside;
        // Success is reported only at the end chunk. Returning as soon as the content is found
        // would let a file through that breaks off after it. Bytes behind the end chunk are not
        // looked at.
        if (name != "IEND") continue;
        if (!content) return Error{fmt::format("a picture without \"{}\"", type)};
        found.content = *content;
        return found;
    }
    return Error{"the file is cut off"};
}

/// Thrown inside this file only.
struct Damage {
    std::string reason;
};

// Throwing spares the nested readers from handing an error up level by level, and since this never
// returns, callers may use the checked value right after it.
template <class... Args>
[[noreturn]] void fail(fmt::format_string<Args...> text, Args&&... args) {
    throw Damage{fmt::format(text, std::forward<Args>(args)...)};
}

std::string text(const json::value& row, std::string_view name) {
    const json::string* found = member(row, name).if_string();
    if (!found) fail("\"{}\" should be a text", name);
    return std::string(*found);
}

// The reference points into the parsed JSON, which readSkeleton() keeps until the Reader is done.
const json::array& list(const json::value& row, std::string_view name) {
    const json::array* found = member(row, name).if_array();
    if (!found) fail("\"{}\" should be a list", name);
    if (found->size() > LONGEST_LIST) fail("\"{}\" is too long", name);
    return *found;
}

double number(const json::value& value, std::string_view name, double low, double high) {
    boost::system::error_code error;
    const double found = value.to_number<double>(error);
    if (error) fail("\"{}\" should be a number", name);
    // Written as a negated "inside", so that a NaN, which fails every comparison, is refused too.
    // Both bounds are themselves allowed.
    if (!(found >= low && found <= high)) fail("\"{}\" can't be {}", name, found);
    return found;
}

template <class Value, std::size_t SIZE>
Value named(const std::pair<std::string_view, Value> (&table)[SIZE], std::string_view name) {
    const auto found = std::ranges::find(table, name, &std::pair<std::string_view, Value>::first);
    if (found == std::end(table)) fail("\"{}\" is unknown", name);
    return found->second;
}

// Both signs are allowed, so a scale of -1 passes. A scale of 1001 is refused, while an x of 1001
// is fine.
double boneNumber(const json::value& value, BoneProperty property, std::string_view name) {
    const bool scales = property == BoneProperty::SCALE_X || property == BoneProperty::SCALE_Y;
    const double most = scales ? LARGEST_SCALE : LARGEST_NUMBER;
    return number(value, name, -most, most);
}

// The constructor does the whole reading or throws; take() then moves the result out, so it is
// good for one call. Beside the data it keeps sets and maps that serve only to check names and
// find doubles, and these are dropped with the Reader.
class Reader {
public:
    Reader(const json::value& whole, PngSize picture) : picture_(picture) {
        // The order of these loops matters: slots name regions and bones, and tracks name bones,
        // and such a name is looked up among what has been read so far.
        for (const auto& row : list(whole, "regions")) readRegion(row);
        for (const auto& row : list(whole, "bones")) readBone(row);
        for (const auto& row : list(whole, "slots")) readSlot(row);
        for (const auto& row : list(whole, "clips")) readClip(row);
        data_.defaultClip = text(whole, "defaultClip");
        // Can be checked only now that the clips are there.
        if (!data_.clip(data_.defaultClip)) fail("there is no clip \"{}\"", data_.defaultClip);
    }

    SkeletonData take() { return std::move(data_); }

private:
    void readRegion(const json::value& row) {
        const auto get = [&](std::string_view name, double low, double high) {
            return number(member(row, name), name, low, high);
        };
        const std::string name = text(row, "name");
        if (name.empty() || !regions_.insert(name).second) fail("two regions \"{}\"", name);
        Rectangle place{get("x", 0, picture_.width), get("y", 0, picture_.height)};
        // The upper bound depends on the place just checked: in a picture 100 wide, a region at x
        // = 30 may be at most 70 wide. That keeps its right side inside the picture.
        place.width = get("width", 0, picture_.width - place.x);
        place.height = get("height", 0, picture_.height - place.y);
        Rectangle frame{get("frameX", 0, LARGEST_NUMBER), get("frameY", 0, LARGEST_NUMBER)};
        // The frame must have room for the region: with frameX 5 and a width of 20 it is at least
        // 25 wide.
        frame.width = get("frameWidth", frame.x + place.width, 2 * LARGEST_NUMBER);
        frame.height = get("frameHeight", frame.y + place.height, 2 * LARGEST_NUMBER);
        const Point pivot{get("pivotX", -LARGEST_NUMBER, LARGEST_NUMBER),
                          get("pivotY", -LARGEST_NUMBER, LARGEST_NUMBER)};
        data_.regions.push_back({name, place, frame, pivot});
    }

    void readBone(const json::value& row) {
        const std::string parent = text(row, "parent");
        // The parent is looked up before this bone is registered, so a bone can hang neither on
        // itself nor on a later one. That rules out circles and gives each parent a lower index
        // than its children, which movingBones() relies on.
        SkeletonData::Bone bone{text(row, "name"), data_.bones.empty() ? -1 : findBone(parent), {}};
        if (data_.bones.empty() && !parent.empty()) fail("the first bone hangs on \"{}\"", parent);
        for (const auto& [name, property] : PROPERTIES)
            bone.own[static_cast<int>(property)] = boneNumber(member(row, name), property, name);
        // The index is the size before the push_back() below, so the two must stay in this order.
        if (!bones_.emplace(bone.name, data_.bones.size()).second)
            fail("two bones \"{}\"", bone.name);
        // A child of the first bone gets 2; in a single chain the 65th bone is refused.
        depths_.push_back(bone.parent < 0 ? 1 : depths_[bone.parent] + 1);
        if (depths_.back() > DEEPEST_BONE) fail("bone \"{}\" is nested too deep", bone.name);
        data_.bones.push_back(std::move(bone));
    }

    void readSlot(const json::value& row) {
        SkeletonData::Slot slot{findBone(text(row, "bone")), text(row, "region")};
        if (!slot.region.empty() && !regions_.count(slot.region))
            fail("there is no region \"{}\"", slot.region);
        // A bone carries at most one slot; the set holds the bones that have theirs.
        if (!slots_.insert(slot.bone).second)
            fail("two slots on bone \"{}\"", data_.bones[slot.bone].name);
        data_.slots.push_back(std::move(slot));
    }

    void readClip(const json::value& row) {
        SkeletonClip clip;
        clip.name = text(row, "name");
        if (data_.clip(clip.name)) fail("two clips \"{}\"", clip.name);
        clip.length = number(member(row, "length"), "length", 0, LARGEST_NUMBER);
        // number() accepts its lower bound, so a length of 0 needs a check of its own.
        if (clip.length == 0) fail("clip \"{}\" has no length", clip.name);
        clip.plays = static_cast<int>(number(member(row, "plays"), "plays", 0, LARGEST_NUMBER));
        for (const auto& track : list(row, "tracks")) clip.tracks.push_back(readTrack(track, clip));
        // Needs the finished tracks, since it starts from the bones they name.
        clip.moving = movingBones(clip);
        data_.clips.push_back(std::move(clip));
    }

    SkeletonTrack readTrack(const json::value& row, const SkeletonClip& clip) const {
        const std::string property = text(row, "property");
        SkeletonTrack track{findBone(text(row, "bone")), named(PROPERTIES, property), {}};
        double last = 0;
        for (const auto& entry : list(row, "keys")) {
            const json::array* key = entry.if_array();
            if (!key || key->size() != 3 || !(*key)[2].is_string())
                fail("a key of clip \"{}\" is not [time, value, ease]", clip.name);
            // The time before is the lower bound for the next one: after 0 and 0.5, a key at 0.3
            // is refused, but a second one at 0.5 is allowed. SkeletonTrack::at() searches by
            // halves and needs this order.
            last = number((*key)[0], "time", last, clip.length);
            track.keys.push_back({last, boneNumber((*key)[1], track.property, property),
                                  named(EASES, (*key)[2].get_string())});
        }
        // SkeletonTrack::at() reads the first key without asking whether there is one.
        if (track.keys.empty()) fail("a track of clip \"{}\" has no keys", clip.name);
        return track;
    }

    // One pass is enough, because a parent's mark is final before its children are reached. With
    // bones 0, 1 under 0, 2 under 1 and 3 under 0, a track on bone 1 gives {1, 2}.
    std::vector<int> movingBones(const SkeletonClip& clip) const {
        std::vector<bool> moves(data_.bones.size());
        for (const SkeletonTrack& track : clip.tracks) moves[track.bone] = true;
        std::vector<int> moving;
        for (int i = 0; i < static_cast<int>(moves.size()); ++i) {
            const int parent = data_.bones[i].parent;
            moves[i] = moves[i] || (parent >= 0 && moves[parent]);
            if (moves[i]) moving.push_back(i);
        }
        return moving;
    }

    int findBone(const std::string& name) const {
        const auto found = bones_.find(name);
        if (found == bones_.end()) fail("there is no bone \"{}\", or only later", name);
        return found->second;
    }

    PngSize picture_;
    SkeletonData data_;
    std::set<std::string> regions_;
    // From a bone's name to its index in data_.bones.
    std::map<std::string, int> bones_;
    // Runs parallel to data_.bones: one depth for each bone, at the same index.
    std::vector<int> depths_;
    std::set<int> slots_;
};

}  // namespace

Result<SkeletonData> readSkeleton(BytesView png) {
    // The content is a view into the bytes of `png`, so these must last until it is inflated.
    const auto chunks = readPngChunks(png, "skEl");
    if (!chunks) return chunks.error();
    const auto description = inflate(chunks->content, LARGEST_DESCRIPTION);
    if (!description) return description.error();
    const auto whole = parseJson(*description);
    if (!whole) return whole.error();
    try {
        return Reader(*whole, chunks->size).take();
    } catch (const Damage& damage) {
        return Error{damage.reason};
    }
}

}  // namespace platform
