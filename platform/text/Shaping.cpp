/*
 * Turns one paragraph into clusters and glyphs in the order of writing. It goes letter by letter:
 * what the own bitmap font has becomes a cluster at once, other letters start a run that HarfBuzz
 * shapes with one system font, and what no font has becomes a box. Bidi levels are found before
 * that walk, as both ways ask for them. Results are appended to the caller's ShapedText, and
 * clusters refer to their glyphs by index, which holds while the vectors grow and clusters are
 * reordered.
 */
#include "platform/text/Shaping.h"

#include <fribidi.h>
#include <hb.h>

#include <algorithm>
#include <memory>

#include "platform/text/Characters.h"
#include "platform/text/Font.h"
#include "platform/text/SystemFonts.h"

namespace platform {

namespace {

// Of the letters' size.
constexpr double BOX_ADVANCE = 0.7;

// Extra space between these letters would tear their strokes apart, so addRun marks their clusters
// as joined.
constexpr hb_script_t JOINED_SCRIPTS[] = {
    HB_SCRIPT_ARABIC,     HB_SCRIPT_SYRIAC,  HB_SCRIPT_NKO,     HB_SCRIPT_MONGOLIAN,
    HB_SCRIPT_DEVANAGARI, HB_SCRIPT_BENGALI, HB_SCRIPT_GURMUKHI};

hb_script_t scriptOf(char32_t code) {
    return hb_unicode_script(hb_unicode_funcs_get_default(), code);
}

// Digits, punctuation and combining marks mostly belong to no script of their own, so they may
// stand in a run of any.
bool hasScript(hb_script_t script) {
    return script != HB_SCRIPT_COMMON && script != HB_SCRIPT_INHERITED;
}

struct ReleaseBuffer {
    void operator()(hb_buffer_t* buffer) const { hb_buffer_destroy(buffer); }
};

/// Shapes one paragraph, letter by letter in its own font and in runs in the system's.
class Paragraph {
public:
    Paragraph(std::u32string_view text, int begin, int end, const BitmapFont* own, double size,
              SystemFonts& fonts, ShapedText& shaped)
        : text_(text),
          begin_(begin),
          end_(end),
          own_(own),
          size_(size),
          scale_(own ? size / own->size() : 0),
          fonts_(fonts),
          shaped_(shaped) {}

    // The own font is asked first for each letter. Both ways move on by at least one letter, so
    // the loop ends.
    void shape() {
        // Without such a character levels_ stays empty and levelAt gives 0 everywhere, which
        // spares plain text the bidi work.
        if (std::any_of(text_.begin() + begin_, text_.begin() + end_, isRightToLeft)) findLevels();
        for (int place = begin_; place < end_;) {
            const int letterEnd = endOfLetter(place);
            if (addOwn(place, letterEnd)) {
                place = letterEnd;
            } else {
                place = addSystem(place, letterEnd);
            }
        }
    }

private:
    /// Which parts run from the right, by the rules that all systems share.
    void findLevels() {
        const auto length = static_cast<FriBidiStrIndex>(end_ - begin_);
        const auto* codes = reinterpret_cast<const FriBidiChar*>(text_.data() + begin_);
        std::vector<FriBidiCharType> types(length);
        std::vector<FriBidiBracketType> brackets(length);
        levels_.resize(length);
        // Neutral: the first character with a strong direction decides that of the paragraph.
        FriBidiParType direction = FRIBIDI_PAR_ON;
        fribidi_get_bidi_types(codes, length, types.data());
        fribidi_get_bracket_types(codes, length, types.data(), brackets.data());
        // A result of 0 means failure; with the levels cleared, the paragraph is read from left to
        // right.
        if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &direction,
                                                 levels_.data()))
            levels_.clear();
        shaped_.turned = true;
    }

    // Levels count from the paragraph's begin, places from that of the whole text.
    std::uint8_t levelAt(int place) const { return levels_.empty() ? 0 : levels_[place - begin_]; }

    // With picture, U+200D, picture at 0, 1 and 2, the end starts at 1, finds the joiner with a
    // picture behind it and jumps to 3, so the three are one letter. A joiner with no picture
    // after it adds only itself.
    int endOfLetter(int place) const {
        int end = place + 1;
        while (end < end_ && joinsPrevious(text_[end])) {
            // A joiner binds the next picture to the last.
            const bool binds = text_[end] == 0x200D && end + 1 < end_ && isEmoji(text_[end + 1]);
            end += binds ? 2 : 1;
        }
        return end;
    }

    /// A letter as one character that the own font may have; 0 when it takes more.
    char32_t asOne(int begin, int end) const {
        char32_t code = text_[begin];
        for (int place = begin + 1; code && place < end; ++place) {
            // This selector asks for a coloured picture, so the letter is left to the system's
            // fonts.
            if (text_[place] == 0xFE0F) return 0;
            // Folds mark after mark into the code, as e and U+0301 into U+00E9. Hidden characters
            // are passed over, and a code of 0 ends the loop.
            if (!isHidden(text_[place])) code = compose(code, text_[place]);
        }
        return code;
    }

    // When it returns false nothing has been added or changed, so addSystem can take the same
    // letter.
    bool addOwn(int begin, int end) {
        char32_t code = end == begin + 1 ? text_[begin] : asOne(begin, end);
        const std::uint8_t level = levelAt(begin);
        // In a part read from the right, an opening bracket has to be drawn as a closing one.
        if (level % 2) code = mirrored(code);
        if (code == '\t') code = ' ';
        const Glyph* glyph = own_ ? own_->find(code) : nullptr;
        // A hidden character without a glyph still gets a cluster, of no width, so that it neither
        // goes to a system font nor shows as a box.
        const bool hidden = !glyph && isHidden(text_[begin]);
        if (!glyph && !hidden) return false;
        // Kerning widens or narrows the previous cluster, so it must come before addCluster, while
        // back() is still that one. A last_ other than 0 means that it holds a letter of the own
        // font.
        if (glyph && last_) shaped_.clusters.back().advance += own_->kerning(last_, code) * scale_;
        last_ = glyph ? code : 0;
        Cluster& cluster = addCluster(begin, end);
        cluster.own = glyph;
        cluster.advance = glyph ? glyph->advance * scale_ : 0;
        cluster.blank = isBlank(code);
        return true;
    }

    // The reference holds only until the next cluster is added. Call this before adding the
    // cluster's glyphs, since firstGlyph is the index that the next one will get.
    Cluster& addCluster(int begin, int end) {
        // Filled in its place: a copy of what was just written would have to wait for it.
        Cluster& cluster = shaped_.clusters.emplace_back();
        cluster.begin = begin;
        cluster.end = end;
        cluster.firstGlyph = static_cast<int>(shaped_.glyphs.size());
        cluster.level = levelAt(begin);
        return cluster;
    }

    /// Adds the letter and all after it that one system font writes in one go; returns their end.
    int addSystem(int begin, int letterEnd) {
        // The own font can't kern across a letter that isn't its own.
        last_ = 0;
        const int font = fonts_.find(text_.substr(begin, letterEnd - begin));
        if (font == SystemFonts::NONE) {
            addBox(begin, letterEnd);
            return letterEnd;
        }
        // May be a common one at first, as for a digit; continues() then sets it to the first real
        // script that it meets, so the whole run is shaped by that.
        hb_script_t script = scriptOf(text_[begin]);
        int end = letterEnd;
        while (end < end_ && continues(end, begin, font, script)) end = endOfLetter(end);
        addRun(begin, end, font, script);
        return end;
    }

    // HarfBuzz shapes a buffer in one direction, script and font, so a change of any ends the run.
    // So does a letter whose first character the own font has, which lets shape() offer it to
    // addOwn. The script changes only when the letter is accepted.
    bool continues(int place, int begin, int font, hb_script_t& script) const {
        const char32_t code = text_[place];
        const hb_script_t next = scriptOf(code);
        if (levelAt(place) != levelAt(begin) || isHidden(code) || isBlank(code)) return false;
        if (hasScript(next) && hasScript(script) && next != script) return false;
        if (own_ && own_->find(code)) return false;
        if (fonts_.find(text_.substr(place, endOfLetter(place) - place)) != font) return false;
        if (hasScript(next)) script = next;
        return true;
    }

    void addBox(int begin, int end) {
        Cluster& cluster = addCluster(begin, end);
        cluster.glyphCount = 1;
        cluster.advance = BOX_ADVANCE * size_;
        shaped_.glyphs.push_back({.font = SystemFonts::NONE});
    }

    void addRun(int begin, int end, int font, hb_script_t script) {
        const bool fromRight = levelAt(begin) % 2;
        const std::unique_ptr<hb_buffer_t, ReleaseBuffer> buffer(hb_buffer_create());
        // Passing the whole text lets HarfBuzz see the neighbours of the run, and makes its
        // cluster values places in the text, not in the run.
        hb_buffer_add_utf32(buffer.get(), reinterpret_cast<const std::uint32_t*>(text_.data()),
                            static_cast<int>(text_.size()), begin, end - begin);
        hb_buffer_set_direction(buffer.get(), fromRight ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
        hb_buffer_set_script(buffer.get(), script);
        hb_buffer_set_language(buffer.get(), hb_language_from_string("en", -1));
        hb_shape(fonts_.at(font).shaper(), buffer.get(), nullptr, 0);
        const bool isJoined = std::ranges::count(JOINED_SCRIPTS, script) > 0;
        // An index, as adding clusters may move the vector and would leave an iterator dangling.
        const std::size_t first = shaped_.clusters.size();
        addGlyphs(buffer.get(), font);
        const auto added = shaped_.clusters.begin() + first;
        // HarfBuzz returns such a run from left to right, so the last letter comes first. This
        // must happen before the ends are set from the next cluster's begin.
        if (fromRight) std::reverse(added, shaped_.clusters.end());
        for (auto cluster = added; cluster != shaped_.clusters.end(); ++cluster) {
            const auto next = cluster + 1;
            // For a run [4, 9) with clusters at 4, 6 and 7 the ends are 6, 7 and 9; the first then
            // covers two characters, as a ligature does.
            cluster->end = next == shaped_.clusters.end() ? end : next->begin;
            cluster->blank = isBlank(text_[cluster->begin]);
            cluster->joined = isJoined;
        }
    }

    /// Gathers the glyphs of each cluster, from left to right.
    void addGlyphs(hb_buffer_t* buffer, int font) {
        // At size 20 with 1000 units, the scale is 0.02 and an advance of 600 becomes 12.
        const double scale = size_ / fonts_.at(font).unitsPerEm();
        unsigned count = 0;
        const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
        for (unsigned i = 0; i < count; ++i) {
            const int begin = static_cast<int>(glyphs[i].cluster);
            // Neighbouring glyphs with the same value, such as a letter and its mark, share a
            // cluster. Its end is filled in by addRun.
            if (i == 0 || glyphs[i].cluster != glyphs[i - 1].cluster) addCluster(begin, begin);
            Cluster& cluster = shaped_.clusters.back();
            // The advance so far is where this glyph starts, so it is raised only afterwards.
            // HarfBuzz counts upwards, the display downwards, hence the minus.
            const Point pen{cluster.advance + places[i].x_offset * scale,
                            -places[i].y_offset * scale};
            shaped_.glyphs.push_back({font, glyphs[i].codepoint, pen});
            cluster.advance += places[i].x_advance * scale;
            ++cluster.glyphCount;
        }
    }

    std::u32string_view text_;
    int begin_;
    int end_;
    const BitmapFont* own_;
    double size_;
    // From the own font's size to the wanted one: 12 out of 24 gives 0.5.
    double scale_;
    SystemFonts& fonts_;
    ShapedText& shaped_;
    std::vector<FriBidiLevel> levels_;  // empty while all runs from the left
    char32_t last_ = 0;                 // the last letter, when it was the own font's
};

}  // namespace

void shape(std::u32string_view text, int begin, int end, const BitmapFont* own, double size,
           SystemFonts& fonts, ShapedText& shaped) {
    Paragraph(text, begin, end, own, size, fonts, shaped).shape();
}

}  // namespace platform
