/*
 * Lists the font files of a folder or of the system, ranks them by name and tells which one draws
 * a letter. The constructor only gathers and sorts paths; a file is opened when shaper() is first
 * called for it, mostly through has(). find() asks the fonts in the order of their rank and
 * returns an index into fonts_, which stays valid because the list doesn't change after
 * construction.
 */
#include "platform/text/SystemFonts.h"

#include <hb-ot.h>

#include <algorithm>
#include <filesystem>
#include <iterator>

#include "platform/text/Characters.h"

namespace platform {

namespace {

namespace fs = std::filesystem;

constexpr std::string_view SYSTEM_FOLDERS[] = {"/usr/share/fonts", "/usr/local/share/fonts"};
constexpr std::string_view ENDINGS[] = {".ttf", ".otf", ".ttc", ".otc"};

// The first part that a file's name contains decides, the lowest rank is asked first. Our own
// letters are heavy, so bold fonts fit best; what is slanted, narrow or made for code fits least.
constexpr struct {
    std::string_view part;
    int rank;
} PREFERENCES[] = {
    {"Italic", 9},        {"Oblique", 9},  {"Slanted", 9},          {"Mono", 9},
    {"Condensed", 9},     {"Looped", 9},   {"Unjoined", 9},         {"Rashi", 9},
    {"NotoSans-Bold", 0}, {"microhei", 1}, {"NotoSansCJK-Bold", 1}, {"DejaVuSans-Bold", 2},
    {"Serif", 6},         {"-Bold", 3},    {"NotoSans", 4},
};
// Between plain NotoSans with 4 and the serif fonts with 6.
constexpr int OTHERS = 5;

bool contains(std::string_view text, std::string_view part) {
    return text.find(part) != std::string_view::npos;
}

// The order of the table matters: NotoSans-BoldItalic.ttf meets "Italic" first and gets 9, though
// "NotoSans-Bold" would give 0.
int rankOf(std::string_view path) {
    const std::string_view name = path.substr(path.rfind('/') + 1);
    for (const auto& preference : PREFERENCES)
        if (contains(name, preference.part)) return preference.rank;
    return OTHERS;
}

// A folder that can't be opened adds nothing, and an error on the way ends the walk but keeps the
// files found so far.
void collect(const fs::path& folder, std::vector<std::string>& files) {
    std::error_code error;
    fs::recursive_directory_iterator entry(folder, fs::directory_options::skip_permission_denied,
                                           error);
    for (; !error && entry != fs::recursive_directory_iterator(); entry.increment(error)) {
        const std::string ending = entry->path().extension().string();
        if (std::ranges::find(ENDINGS, ending) != std::end(ENDINGS))
            files.push_back(entry->path().string());
    }
}

}  // namespace

SystemFont::SystemFont(std::string path)
    : path_(std::move(path)), bold_(contains(path_, "Bold")), colored_(contains(path_, "Emoji")) {}

// The font holds on to its face and the face to its file, so both references can be given back
// here. Index 0 takes the first font of a collection.
hb_font_t* SystemFont::shaper() {
    if (font_) return font_.get();
    hb_blob_t* file = hb_blob_create_from_file(path_.c_str());
    hb_face_t* face = hb_face_create(file, 0);
    font_.reset(hb_font_create(face));
    hb_ot_font_set_funcs(font_.get());
    hb_face_destroy(face);
    hb_blob_destroy(file);
    return font_.get();
}

double SystemFont::unitsPerEm() { return hb_face_get_upem(hb_font_get_face(shaper())); }

bool SystemFont::has(std::u32string_view codes) {
    return std::ranges::all_of(codes, [this](char32_t code) {
        hb_codepoint_t glyph = 0;
        return isHidden(code) || hb_font_get_nominal_glyph(shaper(), code, &glyph);
    });
}

SystemFonts::SystemFonts(std::string folder) {
    std::vector<std::string> files;
    if (!folder.empty()) {
        collect(folder, files);
    } else {
        for (const std::string_view system : SYSTEM_FOLDERS) collect(system, files);
    }
    // Equal ranks are ordered by path, so the choice doesn't hang on the order in which folders
    // list their files.
    std::ranges::sort(files, {}, [](const std::string& file) {
        return std::pair(rankOf(file), std::string_view(file));
    });
    for (std::string& file : files) fonts_.emplace_back(std::move(file));
}

// The letter must not be empty.
int SystemFonts::find(std::u32string_view letter) {
    if (!isAssigned(letter.front())) return NONE;
    const bool alone = letter.size() == 1;
    if (alone) {
        const auto known = known_.find(letter.front());
        if (known != known_.end()) return known->second;
    }
    // U+FE0F asks for the coloured picture of what is plain by itself.
    const bool colored =
        isEmoji(letter.front()) || letter.find(U'\xFE0F') != std::u32string_view::npos;
    // Colour is only a preference: search() tries fonts of the other kind before it gives up.
    int font = search(letter, colored);
    // Better the letter without its mark than a box.
    if (font == NONE && !alone) font = find(letter.substr(0, 1));
    // NONE is remembered too, as a failed search has asked every font.
    if (alone) known_[letter.front()] = font;
    return font;
}

int SystemFonts::search(std::u32string_view codes, bool colored) {
    for (const bool wanted : {colored, !colored}) {
        for (std::size_t i = 0; i < fonts_.size(); ++i)
            if (fonts_[i].isColored() == wanted && fonts_[i].has(codes)) return static_cast<int>(i);
    }
    return NONE;
}

}  // namespace platform
