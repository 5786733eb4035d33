#include "content/pack/sound/Band.h"

#include <fluidsynth.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <mutex>
#include <stdexcept>

namespace pack::sound {

namespace {

constexpr int MOST_PLAYERS = 48;
constexpr const char* FONT = "/usr/share/sounds/sf3/MuseScore_General_Lite.sf3";

// bank, program, low, high, decibels, room, rings, early
const std::map<std::string, Instrument> INSTRUMENTS = {
    {"lute", {0, 24, 45, 84, 2.6, 0.35, true}},
    {"harp", {0, 46, 40, 100, 1.6, 0.5, true}},
    {"psaltery", {0, 15, 50, 96, 6.7, 0.45, true}},
    {"bells", {0, 9, 72, 108, 2.3, 0.5, true}},
    {"recorder", {0, 74, 60, 98, -5.4, 0.45, false, 0.025}},
    {"flute", {0, 73, 60, 96, -4.2, 0.45, false, 0.03}},
    {"shawm", {0, 68, 58, 91, -3.1, 0.4, false, 0.03}},
    {"zurna", {0, 111, 58, 91, -5.6, 0.4, false, 0.005}},
    {"curtal", {0, 70, 36, 72, -2.9, 0.35, false, 0.02}},
    {"fiddle", {0, 40, 55, 96, 0.2, 0.45, false, 0.05}},
    {"viol", {0, 42, 38, 76, 0.6, 0.45, false, 0.06}},
    {"bagpipe", {0, 109, 50, 86, -6.3, 0.3, false, 0.01}},
    {"sackbut", {0, 57, 40, 76, -6.8, 0.45, false, 0.025}},
    {"horn", {0, 60, 41, 77, -3.6, 0.5, false, 0.03}},
    {"trumpet", {0, 56, 55, 86, -4.5, 0.45, false, 0.01}},
    {"drums", {128, 0, 27, 87, 4.8, 0.35, true}},
};

struct Event {
    long frame;
    int channel;
    int key;
    int force;  // 0 lets the key go
};

template <auto Delete>
struct Deleter {
    template <typename T>
    void operator()(T* thing) const {
        Delete(thing);
    }
};
using Settings = std::unique_ptr<fluid_settings_t, Deleter<delete_fluid_settings>>;
using Synth = std::unique_ptr<fluid_synth_t, Deleter<delete_fluid_synth>>;

int toController(double value) { return std::clamp(static_cast<int>(std::lround(value)), 0, 127); }

void seat(fluid_synth_t* synth, int font, int channel, const Player& player) {
    const Instrument& instrument = *player.instrument;
    if (fluid_synth_program_select(synth, channel, font, instrument.bank, instrument.program))
        throw std::runtime_error("the sound font lacks an instrument");
    constexpr int VOLUME = 7, PAN = 10, ROOM = 91, CHORUS = 93;
    // Ten times the volume of a channel is 40 dB.
    const double volume = 80 * std::pow(10, (player.volume + instrument.decibels) / 40);
    fluid_synth_cc(synth, channel, VOLUME, toController(volume));
    fluid_synth_cc(synth, channel, PAN, toController(64 + 63 * player.pan));
    fluid_synth_cc(synth, channel, ROOM, toController(127 * instrument.room));
    fluid_synth_cc(synth, channel, CHORUS, 0);
}

void addEvents(int channel, const Player& player, std::vector<Event>& events) {
    std::vector<Note> notes = player.notes;
    std::stable_sort(notes.begin(), notes.end(),
                     [](const Note& a, const Note& b) { return a.begin > b.begin; });
    // Letting a key go would also end the next note on it, so a note ends before that begins.
    std::map<int, long> nextOn;
    for (const Note& note : notes) {
        const long begin =
            std::max(0L, std::lround((note.begin - player.instrument->early) * RATE));
        long end = begin + std::max(1L, std::lround(note.length * RATE));
        if (const auto next = nextOn.find(note.key); next != nextOn.end())
            end = std::min(end, next->second);
        nextOn[note.key] = begin;
        events.push_back({begin, channel, note.key, std::max(1, toController(note.force * 127))});
        events.push_back({end, channel, note.key, 0});
    }
}

std::vector<Event> eventsOf(const std::vector<Player>& players) {
    std::vector<Event> events;
    for (std::size_t i = 0; i < players.size(); ++i)
        addEvents(static_cast<int>(i), players[i], events);
    // A key that is struck again at the same moment is let go first.
    std::stable_sort(events.begin(), events.end(), [](const Event& a, const Event& b) {
        return a.frame != b.frame ? a.frame < b.frame : (a.force == 0) > (b.force == 0);
    });
    return events;
}

/// FluidSynth shares samples between threads, but not safely. Whoever changes players holds this.
std::mutex& backstage() {
    static std::mutex mutex;
    return mutex;
}

/// Opens the font once, which takes a second, and lends it to each new synthesiser: a used one
/// would play everything a little differently.
class Library {
public:
    Library() {
        const std::lock_guard alone(backstage());
        settings_.reset(new_fluid_settings());
        fluid_settings_t* settings = settings_.get();
        fluid_settings_setnum(settings, "synth.sample-rate", RATE);
        fluid_settings_setint(settings, "synth.midi-channels", MOST_PLAYERS);
        fluid_settings_setint(settings, "synth.polyphony", 512);
        fluid_settings_setint(settings, "synth.dynamic-sample-loading", 1);
        fluid_settings_setint(settings, "synth.chorus.active", 0);
        fluid_settings_setnum(settings, "synth.reverb.room-size", 0.55);
        fluid_settings_setnum(settings, "synth.reverb.damp", 0.4);
        fluid_settings_setnum(settings, "synth.reverb.width", 0.8);
        fluid_settings_setnum(settings, "synth.reverb.level", 0.7);
        fluid_settings_setnum(settings, "synth.gain", 0.3);
        home_ = newSynth();
        if (fluid_synth_sfload(home_.get(), FONT, 0) == FLUID_FAILED)
            throw std::runtime_error(std::string("there is no sound font at ") + FONT);
        font_ = fluid_synth_get_sfont(home_.get(), 0);
    }

    ~Library() {
        const std::lock_guard alone(backstage());
        home_.reset();
    }
    Library(const Library&) = delete;
    Library& operator=(const Library&) = delete;

    Synth newSynth() const {
        Synth synth(new_fluid_synth(settings_.get()));
        emptySeats(synth.get());
        return synth;
    }
    int lendTo(fluid_synth_t* synth) {
        fluid_synth_remove_sfont(home_.get(), font_);
        return fluid_synth_add_sfont(synth, font_);
    }
    void takeBackFrom(fluid_synth_t* synth) {
        // A string that still rings would hold on to its samples.
        fluid_synth_all_sounds_off(synth, -1);
        Frame rest;
        fluid_synth_write_float(synth, 1, rest.data(), 0, 2, rest.data(), 1, 2);
        emptySeats(synth);
        fluid_synth_remove_sfont(synth, font_);
        fluid_synth_add_sfont(home_.get(), font_);
    }

private:
    /// Otherwise each channel would look for its instrument, at first a piano, whenever fonts
    /// change.
    static void emptySeats(fluid_synth_t* synth) {
        for (int channel = 0; channel < MOST_PLAYERS; ++channel)
            fluid_synth_unset_program(synth, channel);
    }

    Settings settings_;
    Synth home_;
    fluid_sfont_t* font_ = nullptr;
};

void perform(fluid_synth_t* synth, const std::vector<Event>& events, Frames& frames) {
    const long length = std::ssize(frames);
    long now = 0;
    const auto playUntil = [&](long frame) {
        frame = std::min(frame, length);
        if (frame <= now) return;
        float* begin = frames[now].data();
        fluid_synth_write_float(synth, static_cast<int>(frame - now), begin, 0, 2, begin, 1, 2);
        now = frame;
    };
    for (const Event& event : events) {
        playUntil(event.frame);
        if (event.force)
            fluid_synth_noteon(synth, event.channel, event.key, event.force);
        else
            fluid_synth_noteoff(synth, event.channel, event.key);
    }
    playUntil(length);
}

}  // namespace

const Instrument* findInstrument(const std::string& name) {
    const auto found = INSTRUMENTS.find(name);
    return found == INSTRUMENTS.end() ? nullptr : &found->second;
}

Frames play(const std::vector<Player>& players, double seconds) {
    if (players.size() > MOST_PLAYERS) throw std::runtime_error("there are too many players");
    Frames frames(static_cast<std::size_t>(seconds * RATE));
    thread_local Library library;
    Synth synth;
    {
        const std::lock_guard alone(backstage());
        synth = library.newSynth();
        const int font = library.lendTo(synth.get());
        for (std::size_t i = 0; i < players.size(); ++i)
            seat(synth.get(), font, static_cast<int>(i), players[i]);
    }
    perform(synth.get(), eventsOf(players), frames);
    const std::lock_guard alone(backstage());
    library.takeBackFrom(synth.get());
    synth.reset();
    return frames;
}

}  // namespace pack::sound
