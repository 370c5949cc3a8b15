/*
 * Renders parts to stereo samples with FluidSynth. Each part gets a channel of its own, and its
 * notes, stops, slides and swells become events with a time. These are sorted, and the synth then
 * renders up to each event before that event changes its state, so everything happens at the right
 * frame. A high pass over each finished side removes any constant offset. Each call of play builds
 * its own synth and loads the sound font anew.
 */
#include "sound/Band.h"

#include <fluidsynth.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <memory>
#include <mutex>
#include <stdexcept>

namespace sound {
namespace {

constexpr int kDrumBank = 128;
// The wheel range set in give and the bend worked out in shape both rest on this; if they
// differed, slides would end on the wrong pitch.
constexpr int kBendRange = 24;  // semitones up and down
constexpr double kLowest = 20;  // in Hz; some instruments have a constant offset

// MIDI controller numbers. Expression works on top of Volume, so a swell can move it and leave the
// part's own volume alone.
enum Control { Volume = 7, Pan = 10, Expression = 11, Echo = 91 };

class Synth {
public:
    Synth(const std::string& soundFont, int rate) {
        // Settings have to be in place before new_fluid_synth, which builds the synth from them.
        fluid_settings_setnum(mSettings.get(), "synth.sample-rate", rate);
        fluid_settings_setnum(mSettings.get(), "synth.gain", 0.4);
        // Parts are given channels from 0 upwards, so this is also the most parts that can play
        // together.
        fluid_settings_setint(mSettings.get(), "synth.midi-channels", 32);
        fluid_settings_setint(mSettings.get(), "synth.chorus.active", 0);
        {
            // The first one sets up what all of them share, and lets nobody wait for it.
            static std::mutex mutex;
            std::lock_guard lock(mutex);
            mSynth.reset(new_fluid_synth(mSettings.get()));
        }
        mFont = fluid_synth_sfload(mSynth.get(), soundFont.c_str(), 1);
        if (mFont < 0) throw std::runtime_error(soundFont + " can't be read");
        fluid_synth_reverb_on(mSynth.get(), -1, 1);
        fluid_synth_set_reverb_group_roomsize(mSynth.get(), -1, 0.55);
        fluid_synth_set_reverb_group_damp(mSynth.get(), -1, 0.4);
        fluid_synth_set_reverb_group_level(mSynth.get(), -1, 0.7);
    }

    fluid_synth_t* get() const { return mSynth.get(); }

    // Must run before the channel's first event. Drums take the first kit of their bank; any other
    // instrument is looked up by name, which throws when the font lacks it.
    void give(int channel, const Part& part) {
        bool isDrums = part.instrument == "drums";
        fluid_synth_set_channel_type(get(), channel,
                                     isDrums ? CHANNEL_TYPE_DRUM : CHANNEL_TYPE_MELODIC);
        int program = isDrums ? 0 : find(part.instrument);
        fluid_synth_program_select(get(), channel, mFont, isDrums ? kDrumBank : 0, program);
        fluid_synth_pitch_wheel_sens(get(), channel, kBendRange);
        fluid_synth_cc(get(), channel, Volume, part.volume);
        fluid_synth_cc(get(), channel, Pan, part.pan);
        fluid_synth_cc(get(), channel, Echo, part.echo);
    }

private:
    // Takes the first preset of bank 0 whose name starts with the given text, in the font's own
    // order and with upper and lower case told apart.
    int find(const std::string& name) const {
        fluid_sfont_t* font = fluid_synth_get_sfont_by_id(get(), mFont);
        fluid_sfont_iteration_start(font);
        while (fluid_preset_t* preset = fluid_sfont_iteration_next(font)) {
            if (fluid_preset_get_banknum(preset) == 0 &&
                std::string(fluid_preset_get_name(preset)).starts_with(name)) {
                return fluid_preset_get_num(preset);
            }
        }
        throw std::runtime_error("the sound font has no instrument " + name);
    }

    // Declared before mSynth and so destroyed after it, since the synth still needs its settings
    // while it is being deleted.
    std::unique_ptr<fluid_settings_t, void (*)(fluid_settings_t*)> mSettings{new_fluid_settings(),
                                                                             delete_fluid_settings};
    std::unique_ptr<fluid_synth_t, void (*)(fluid_synth_t*)> mSynth{nullptr, delete_fluid_synth};
    int mFont = -1;
};

struct Event {
    double at;
    int order;  // among those of the same moment: notes end before others begin
    std::function<void(fluid_synth_t*)> happen;
};

// Slides and swells go in small steps through the note.
void shape(std::vector<Event>& events, int channel, const Part& part, const Note& note) {
    constexpr double step = 0.005;
    // At least one step, or a note shorter than 5 ms would divide by zero below. A note of 0.5 s
    // gets 100 steps.
    const int count = std::max(1, static_cast<int>(note.length / step));
    for (int i = 0; i <= count; ++i) {
        double way = static_cast<double>(i) / count;
        // 8192 is the wheel at rest. A slide of 12 semitones is at 8192 + 2047 = 10239 halfway
        // through.
        int bend = 8192 + static_cast<int>(part.slide * way / kBendRange * 8191);
        double loudness = part.swell > 0 ? way : part.swell < 0 ? 1 - way : 1;
        // Bend and expression belong to the whole channel. The steps end at 98% of the note,
        // before a note that follows directly, and order 1 lets the first step set both anew
        // before its own note starts.
        events.push_back({note.at + way * note.length * 0.98, 1, [=](fluid_synth_t* synth) {
                              fluid_synth_pitch_bend(synth, channel, std::clamp(bend, 0, 16383));
                              fluid_synth_cc(synth, channel, Expression,
                                             static_cast<int>(std::sqrt(loudness) * 127));
                          }});
    }
}

}  // namespace

Stereo play(const std::vector<Part>& parts, double seconds, const std::string& soundFont,
            int rate) {
    Synth synth(soundFont, rate);
    std::vector<Event> events;
    int channel = 0;
    for (const Part& part : parts) {
        synth.give(channel, part);
        for (const Note& note : part.notes) {
            if (part.slide != 0 || part.swell != 0) shape(events, channel, part, note);
            // Captured by value, as channel moves on before the events run. The strength is at
            // least 1 because MIDI takes a note of strength 0 as its end.
            events.push_back({note.at, 2, [=](fluid_synth_t* to) {
                                  fluid_synth_noteon(to, channel, note.key,
                                                     std::clamp(note.strength, 1, 127));
                              }});
            events.push_back({note.at + note.length * 0.97, 0, [=](fluid_synth_t* to) {
                                  fluid_synth_noteoff(to, channel, note.key);
                              }});
        }
        for (double stop : part.stops) {
            events.push_back(
                {stop, 0, [=](fluid_synth_t* to) { fluid_synth_all_sounds_off(to, channel); }});
        }
        ++channel;
    }
    // Events of the same moment and order keep the sequence in which they were added.
    std::stable_sort(events.begin(), events.end(), [](const Event& a, const Event& b) {
        return a.at != b.at ? a.at < b.at : a.order < b.order;
    });

    const auto length = static_cast<size_t>(std::lround(seconds * rate));
    Stereo sound{std::vector<float>(length), std::vector<float>(length)};
    size_t at = 0;
    // Renders the frames from at up to the given time and moves at along. A time already reached
    // adds nothing, and one past the end is cut to length, so later events still run but aren't
    // heard.
    auto playUntil = [&](double time) {
        size_t end = std::min(length, static_cast<size_t>(std::lround(time * rate)));
        if (end <= at) return;
        fluid_synth_write_float(synth.get(), static_cast<int>(end - at), sound.left.data(),
                                static_cast<int>(at), 1, sound.right.data(), static_cast<int>(at),
                                1);
        at = end;
    };
    for (const Event& event : events) {
        playUntil(event.at);
        event.happen(synth.get());
    }
    playUntil(seconds);
    // The filter remembers its last values, so each side needs a fresh one.
    for (std::vector<float>* side : {&sound.left, &sound.right}) {
        HighPass pass(kLowest, rate);
        for (float& value : *side) value = static_cast<float>(pass(value));
    }
    return sound;
}

}  // namespace sound
