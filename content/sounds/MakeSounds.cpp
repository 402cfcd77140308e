// Writes every sound of the game into a folder: make_sounds FOLDER
#include <algorithm>
#include <array>
#include <cstdio>
#include <filesystem>
#include <random>
#include <string>

#include "Synth.h"

namespace {

using enum Voice;

// A cue, and the names of the clips that are made of it: each further one sounds a little higher.
struct Cue {
  // The length of the file. What a note or its echo puts beyond it is dropped, and Finish fades
  // the last twentieth of a second.
  float seconds;
  // The loudest sample of the finished clip, where 1 is full scale. Finish scales the whole mix to
  // it, so the volumes of the notes only weigh them against one another: doubling them all changes
  // nothing.
  float peak;
  // Each is written as start, pitch, length, volume and voice. They are added together, so their
  // order in the list doesn't matter and they may overlap.
  std::vector<Note> notes;
  // File names without the ending. The place in the list sets the pitch, so moving a name changes
  // how it sounds: of U_004, U_027 and U_031 the second is one semitone higher than the first and
  // the third is two.
  std::vector<const char*> clips;
};

// A row holds seconds, peak, notes and clips. In the one for U_002 a bell at pitch 74 is followed
// .06 seconds later by a softer one at 69, five semitones lower, and the whole is scaled to .28. A
// name must stand in one row only and not in kMusic either, because a later clip of the same name
// would overwrite the file.
const Cue kCues[] = {
    // Taps and moves of panels
    {0.2f, .30f, {{0, 76, .15f, 1, Bell}}, {"U_001"}},
    {0.25f, .28f, {{0, 74, .12f, 1, Bell}, {.06f, 69, .15f, .8f, Bell}}, {"U_002"}},
    {0.25f, .22f, {{0, 57, .2f, 1, Drum}}, {"U_007"}},
    {0.5f, .25f, {{0, 70, .4f, 1, Wind}, {.05f, 76, .3f, .3f, Bell}}, {"U_018", "U_019", "U_034"}},
    // Somebody has written, which happens all the time
    {0.3f, .09f, {{0, 79, .12f, .7f, Pluck}, {.06f, 84, .22f, 1, Pluck}}, {"U_042"}},
    // Building
    {0.7f, .35f, {{0, 45, .3f, 1, Drum}, {.18f, 47, .3f, .8f, Drum}, {.36f, 67, .3f, .4f, Pluck}}, {"U_003"}},
    {0.8f,
     .30f,
     {{0, 50, .15f, 1, Drum}, {.25f, 50, .15f, .8f, Drum}, {.5f, 50, .15f, .9f, Drum}},
     {"U_006", "U_030"}},
    {1.4f,
     .35f,
     {{0, 67, .6f, .7f, Bell},
      {.12f, 71, .6f, .7f, Bell},
      {.24f, 74, .6f, .8f, Bell},
      {.4f, 79, .9f, 1, Bell}},
     {"U_004", "U_027", "U_031"}},
    {1.2f,
     .40f,
     {{0, 36, .6f, 1, Drum}, {0, 60, 1, .7f, Wind}, {.2f, 33, .6f, .8f, Drum}},
     {"U_005", "U_078"}},
    // Collecting and rewards
    {0.5f,
     .30f,
     {{0, 72, .25f, .8f, Pluck}, {.07f, 76, .35f, 1, Pluck}},
     {"U_035", "U_036", "U_037", "U_038", "U_021"}},
    {0.6f,
     .30f,
     {{0, 84, .3f, .8f, Bell}, {.06f, 88, .3f, .8f, Bell}, {.12f, 91, .4f, 1, Bell}},
     {"U_039", "collect_elixir", "collect_gem", "U_032"}},
    {1.5f,
     .35f,
     {{0, 72, .5f, .7f, Bell},
      {.1f, 76, .5f, .7f, Bell},
      {.2f, 79, .5f, .8f, Bell},
      {.32f, 84, 1, 1, Bell},
      {.32f, 60, 1, .4f, Pad}},
     {"U_020", "U_040", "U_080", "U_085", "U_086"}},
    {1,
     .28f,
     {{0, 64, .9f, .6f, Pad}, {.1f, 76, .5f, .5f, Bell}, {.25f, 83, .6f, .5f, Bell}},
     {"U_028", "U_029", "U_033", "U_017"}},
    // Troops and marches
    {0.9f,
     .32f,
     {{0, 43, .25f, 1, Drum},
      {.2f, 43, .25f, .7f, Drum},
      {.3f, 43, .25f, .7f, Drum},
      {.45f, 55, .4f, .5f, Horn}},
     {"U_023", "U_024", "U_025", "U_026", "U_071", "U_073", "U_074", "U_075"}},
    {1.5f,
     .35f,
     {{0, 55, .35f, .8f, Horn},
      {.35f, 60, .9f, 1, Horn},
      {0, 38, .4f, .8f, Drum},
      {.35f, 38, .5f, .8f, Drum}},
     {"U_063", "U_079", "U_083", "U_084"}},
    {0.8f, .28f, {{0, 75, .6f, 1, Wind}, {.1f, 67, .4f, .4f, Pluck}}, {"U_081", "U_082"}},
    {0.5f, .28f, {{0, 52, .2f, 1, Drum}, {.05f, 64, .4f, .7f, Pluck}}, {"U_068", "U_069", "U_070", "U_072"}},
    // Alarm: the ring loops until it is over
    {1.6f, .30f, {{0, 69, .5f, 1, Horn}, {.6f, 65, .6f, 1, Horn}}, {"U_041-circle"}},
    {0.9f, .28f, {{0, 65, .6f, 1, Horn}}, {"U_041-end"}},
    // Buildings that are tapped: each answers with a touch of what is done there
    {0.8f,
     .26f,
     {{0, 43, .3f, .8f, Drum}, {.04f, 55, .5f, .6f, Horn}, {.1f, 62, .5f, .3f, Pad}},
     {"building_castle", "building_wall", "building_alliance_center"}},
    {0.7f,
     .24f,
     {{0, 62, .55f, .8f, Horn}, {.05f, 69, .4f, .3f, Horn}},
     {"building_watch_tower", "building_horn_tower"}},
    {0.6f,
     .26f,
     {{0, 48, .12f, .9f, Drum}, {.12f, 48, .12f, .6f, Drum}, {.2f, 50, .25f, 1, Drum}},
     {"building_infantry_camp", "building_rider_camp", "building_gunner_camp", "building_rifle_camp"}},
    {0.5f,
     .24f,
     {{0, 50, .2f, .9f, Drum}, {.1f, 57, .3f, .5f, Pluck}},
     {"building_warehouse", "building_shelter", "building_notice_board"}},
    {0.7f,
     .22f,
     {{0, 88, .3f, .8f, Bell},
      {0, 52, .1f, .7f, Drum},
      {.22f, 88, .4f, .6f, Bell},
      {.22f, 52, .1f, .5f, Drum}},
     {"building_blacksmith", "building_iron_mine"}},
    {0.8f,
     .24f,
     {{0, 76, .4f, .6f, Bell}, {.1f, 81, .4f, .6f, Bell}, {.2f, 86, .5f, .5f, Bell}, {0, 64, .7f, .4f, Pad}},
     {"building_research_institute", "building_ranking"}},
    {0.6f,
     .24f,
     {{0, 84, .2f, .7f, Bell}, {.05f, 89, .2f, .6f, Bell}, {.12f, 64, .35f, .6f, Pluck}},
     {"building_market", "building_store", "building_bank", "building_auction"}},
    {0.6f,
     .24f,
     {{0, 67, .3f, .8f, Pluck}, {.08f, 71, .3f, .6f, Pluck}, {0, 72, .5f, .3f, Wind}},
     {"building_farm"}},
    {0.6f,
     .22f,
     {{0, 70, .22f, 1, Wind}, {.26f, 66, .25f, .9f, Wind}, {.1f, 52, .2f, .5f, Pluck}},
     {"building_sawmill"}},
    {0.6f,
     .24f,
     {{0, 46, .15f, 1, Drum}, {.02f, 79, .15f, .3f, Bell}, {.25f, 44, .25f, .7f, Drum}},
     {"building_quarry"}},
    {0.9f,
     .22f,
     {{0, 69, .7f, .6f, Pad}, {.05f, 76, .5f, .6f, Bell}, {.25f, 81, .6f, .5f, Bell}},
     {"building_hospital", "building_tabernacle"}},
    {0.8f,
     .24f,
     {{0, 60, .3f, .8f, Pluck},
      {.1f, 64, .3f, .7f, Pluck},
      {.2f, 67, .3f, .7f, Pluck},
      {.3f, 69, .45f, .8f, Pluck}},
     {"building_saloon"}},
    {0.9f,
     .22f,
     {{0, 91, .3f, .6f, Bell},
      {.12f, 86, .3f, .6f, Bell},
      {.26f, 79, .6f, .7f, Bell},
      {.2f, 74, .6f, .3f, Wind}},
     {"building_wishing_well"}},
    // Fields of food, wood, stone and ore on the map
    {0.5f,
     .24f,
     {{0, 67, .3f, .8f, Pluck}, {.07f, 74, .35f, .6f, Pluck}},
     {"world_field_1", "world_field_2"}},
    {0.5f, .24f, {{0, 46, .2f, .9f, Drum}, {.03f, 81, .35f, .4f, Bell}}, {"world_field_3", "world_field_4"}},
    // The beauties, who hum rather than speak
    {0.7f,
     .22f,
     {{0, 74, .3f, .7f, Pad}, {.14f, 78, .45f, .8f, Pad}, {.14f, 90, .3f, .2f, Bell}},
     {"girl_tap_1", "girl_tap_2", "girl_tap_3"}},
    {1,
     .26f,
     {{0, 74, .3f, .7f, Pad},
      {.12f, 78, .3f, .7f, Pad},
      {.24f, 81, .6f, .9f, Pad},
      {.24f, 93, .5f, .3f, Bell}},
     {"girl_win"}},
    {0.9f, .22f, {{0, 76, .35f, .8f, Pad}, {.25f, 72, .55f, .8f, Pad}}, {"girl_lose"}},
    // The guide speaks
    {0.6f, .24f, {{0, 72, .25f, .6f, Pluck}, {.1f, 79, .4f, .7f, Pluck}}, {"GUID_002"}},
    // Battles
    {0.6f,
     .35f,
     {{0, 66, .15f, 1, Wind}, {.08f, 41, .35f, .9f, Drum}},
     {"U_087", "U_088", "U_089", "U_090", "U_091", "U_092"}},
    // The duel: the hammer is cocked, and the mark starts to run
    {0.5f, .30f, {{0, 88, .03f, 1, Drum}, {.09f, 83, .05f, 1, Drum}, {.16f, 52, .3f, .5f, Pluck}}, {"U_094"}},
    // a shot, its bullet, and who falls: the player himself, or the other one
    {1.1f,
     .60f,
     {{0, 60, .12f, 1, Wind}, {0, 38, .4f, 1, Drum}, {.02f, 31, .6f, .9f, Drum}, {.1f, 50, .9f, .35f, Wind}},
     {"U_095", "wild_shooting_3"}},
    {0.8f, .30f, {{0, 96, .7f, 1, Wind}, {.1f, 89, .6f, .6f, Wind}}, {"U_096"}},
    {1.1f, .34f, {{0, 55, .5f, .9f, Horn}, {.3f, 50, .7f, 1, Horn}, {.5f, 33, .4f, 1, Drum}}, {"U_102"}},
    {0.9f, .34f, {{0, 40, .2f, 1, Drum}, {.16f, 33, .5f, 1, Drum}, {.2f, 62, .3f, .3f, Wind}}, {"U_103"}},
    // well done, and better still; the sight locks on; the revolver turns around the finger
    {0.6f, .30f, {{0, 72, .25f, .9f, Bell}, {.09f, 76, .4f, 1, Bell}}, {"U_097"}},
    {0.9f, .34f, {{0, 76, .25f, .9f, Bell}, {.08f, 81, .3f, .9f, Bell}, {.16f, 88, .6f, 1, Bell}}, {"U_098"}},
    {0.25f, .30f, {{0, 93, .05f, 1, Bell}, {.07f, 93, .12f, 1, Bell}}, {"wild_shooting_2"}},
    {0.7f,
     .22f,
     {{0, 86, .05f, 1, Drum},
      {.1f, 86, .05f, .9f, Drum},
      {.19f, 87, .05f, .8f, Drum},
      {.27f, 88, .05f, .7f, Drum},
      {.34f, 89, .05f, .6f, Drum},
      {.4f, 91, .2f, .6f, Bell}},
     {"U_099"}},
    // Victory and defeat
    {2,
     .36f,
     {{0, 64, .3f, .8f, Horn},
      {.2f, 69, .3f, .8f, Horn},
      {.4f, 73, .3f, .9f, Horn},
      {.6f, 76, 1.3f, 1, Horn},
      {.6f, 57, 1.3f, .5f, Pad},
      {.6f, 88, .8f, .4f, Bell}},
     {"U_100"}},
    {1.8f,
     .32f,
     {{0, 60, .5f, .9f, Horn}, {.4f, 56, .5f, .9f, Horn}, {.8f, 52, .9f, 1, Horn}, {.8f, 33, .7f, .8f, Drum}},
     {"U_101"}},
    // News of a battle that was won, or lost, far away
    {1.1f,
     .32f,
     {{0, 67, .2f, .8f, Horn},
      {.16f, 67, .2f, .8f, Horn},
      {.32f, 72, .7f, 1, Horn},
      {.32f, 48, .5f, .7f, Drum},
      {.32f, 84, .6f, .35f, Bell}},
     {"battle_won"}},
    {1.1f,
     .28f,
     {{0, 60, .35f, .9f, Horn}, {.3f, 55, .7f, 1, Horn}, {.3f, 36, .5f, .7f, Drum}},
     {"battle_lost"}},
    // The slot machine: its lever, a reel that stops, and a win
    {0.9f,
     .26f,
     {{0, 50, .1f, .9f, Drum},
      {.12f, 62, .08f, .5f, Drum},
      {.15f, 72, .7f, .5f, Wind},
      {.2f, 84, .06f, .4f, Pluck},
      {.28f, 86, .06f, .4f, Pluck},
      {.35f, 88, .06f, .4f, Pluck},
      {.42f, 91, .06f, .4f, Pluck}},
     {"slot_spin"}},
    {0.25f, .28f, {{0, 55, .08f, 1, Drum}, {.01f, 84, .15f, .5f, Bell}}, {"slot_stop"}},
    {1.4f,
     .34f,
     {{0, 84, .2f, .8f, Bell},
      {.1f, 88, .2f, .8f, Bell},
      {.2f, 91, .2f, .8f, Bell},
      {.3f, 84, .2f, .8f, Bell},
      {.4f, 88, .2f, .9f, Bell},
      {.5f, 96, .8f, 1, Bell},
      {.5f, 60, .8f, .4f, Pad}},
     {"slot_win"}},
    // The wind in the street, over and over
    {3, .10f, {{0, 62, 2.9f, 1, Wind}, {.8f, 67, 1.6f, .5f, Wind}}, {"U_104"}},
    // A request was refused
    {0.45f, .28f, {{0, 58, .2f, 1, Pluck}, {.12f, 53, .3f, 1, Pluck}}, {"ui_error"}},
};

// Quiet music: held chords, a slow bass and a sparse melody over the notes that fit all its chords.
struct Music {
  // The file's name without the ending.
  const char* clip;
  // A bar is split into eight equal steps for drums and melody. The 4 seconds of music_city make
  // steps of half a second, and its eight bars a loop of 32 seconds.
  float barSeconds;
  // Pitches as in Note. The first of each three is also played an octave lower as the bass, so it
  // should be the note that the chord rests on. The list must not be empty: the length of the loop
  // comes from it, and a loop without samples can't be mixed into.
  std::vector<std::array<int, 3>> chords;  // one a bar
  // It seeds the random choices as well, so another key gives another tune and not just the same
  // one moved up or down. Two pieces with the same key, such as music_world and bg_worldbattle,
  // draw from the same row of random numbers.
  int melodyKey;                           // the lowest note of the pentatonic scale
  // A chance from 0 to 1, tried at each eighth: .25 lets about two notes sound in a bar.
  float melodyDensity;                     // how many of the eighths sound
  Voice melodyVoice;
  // Measured against the .3 of a chord note and the .22 of the melody, as Finish scales them
  // together.
  float drums;  // volume; 0: none
};

// Changing the bars or their length needs no other change, since the loop's length is worked out
// from both: wild_shooting_1 has 4 bars of 2.6 seconds and so lasts 10.4.
const Music kMusic[] = {
    {"music_login",
     4.8f,
     {{57, 60, 64},
      {53, 57, 60},
      {48, 55, 64},
      {55, 59, 62},
      {57, 60, 64},
      {53, 57, 60},
      {50, 57, 65},
      {52, 59, 64}},
     72,
     .25f,
     Bell,
     0},
    {"music_city",
     4,
     {{48, 55, 64},
      {45, 57, 60},
      {53, 57, 60},
      {55, 59, 62},
      {48, 55, 64},
      {52, 55, 59},
      {53, 57, 60},
      {55, 59, 62}},
     72,
     .35f,
     Pluck,
     0},
    {"music_world",
     4.4f,
     {{50, 57, 65},
      {46, 58, 62},
      {53, 57, 60},
      {48, 55, 64},
      {50, 57, 65},
      {46, 58, 62},
      {55, 58, 62},
      {45, 57, 64}},
     65,
     .28f,
     Pluck,
     .25f},
    {"bg_worldbattle",
     2.8f,
     {{50, 57, 62},
      {50, 57, 65},
      {46, 58, 62},
      {48, 55, 60},
      {50, 57, 62},
      {53, 57, 60},
      {46, 58, 62},
      {45, 57, 61}},
     65,
     .3f,
     Horn,
     .6f},
    {"wild_shooting_1", 2.6f, {{52, 59, 64}, {48, 55, 64}, {50, 57, 62}, {52, 59, 64}}, 67, .35f, Pluck, .5f},
};

// Builds the piece bar by bar: the chord, its bass, then for each eighth a possible drum and a
// possible melody note. The melody wanders in small steps over a fixed scale, which is why it
// needs no knowledge of the chord beneath it.
Sound Compose(const Music& music) {
  // As a loop it takes notes that outlast the end and lays them over the beginning. In music_city
  // the last bar starts at 28 seconds and its chord lasts 6.4, so the final 2.4 seconds sound
  // under the first bar.
  Sound sound(music.barSeconds * static_cast<float>(music.chords.size()), true);
  std::mt19937 chance(static_cast<uint32_t>(music.melodyKey));  // the same piece in every build
  // Semitones above melodyKey: five notes, then three of them again an octave higher. A key of 72
  // reaches from 72 to 88.
  constexpr int kScale[] = {0, 2, 4, 7, 9, 12, 14, 16};
  // An index into kScale, kept from bar to bar so that the tune goes on where it was. It starts in
  // the middle to leave room both ways.
  int step = 4;
  float eighth = music.barSeconds / 8;
  for (size_t bar = 0; bar < music.chords.size(); ++bar) {
    float start = static_cast<float>(bar) * music.barSeconds;
    for (int note : music.chords[bar]) {
      // Longer than the bar, so that chords melt into each other. A pad falls over its last 45
      // percent: with bars of 4 seconds the note lasts 6.4 and begins to fade at about 3.5,
      // shortly before the next chord enters.
      sound.Add({start, static_cast<float>(note), music.barSeconds * 1.6f, .3f, Pad});
    }
    // The bass, an octave below the chord's first note. It overlaps the next bar less than the
    // chord does, so that two low notes don't blur for long.
    sound.Add({start, static_cast<float>(music.chords[bar][0] - 12), music.barSeconds * 1.2f, .35f, Pad});
    for (int beat = 0; beat < 8; ++beat) {
      float at = start + static_cast<float>(beat) * eighth;
      // Hits on eighths 0, 3 and 4, the one on 3 at half the volume as a pick-up to the next. With
      // drums at .6 that gives .6, .3 and .6.
      if (music.drums > 0 && (beat % 4 == 0 || beat == 3)) {
        sound.Add({at, 38, .5f, music.drums * (beat == 3 ? .5f : 1), Drum});
      }
      // A number is drawn here even when nothing sounds, and a second one only when a note does.
      // Another density therefore shifts all later draws and changes the tune. The plain remainder
      // is used because the engine's numbers are fixed by the standard, while those of the
      // library's distributions may differ between compilers.
      bool sounds = static_cast<float>(chance() % 1000) < 1000 * music.melodyDensity;
      if (!sounds) continue;
      // Moves by -2 to 2 places. The remainder is made an int before 2 is taken off, as an
      // unsigned 0 would wrap round to a huge number. The clamp keeps the index within the eight
      // entries of kScale.
      step = std::clamp(step + static_cast<int>(chance() % 5) - 2, 0, 7);
      // A horn holds its tone, so it gets just two eighths, .7 seconds in bg_worldbattle. Struck
      // voices die away by themselves and may ring for 2.2 seconds across the notes that follow.
      float length = music.melodyVoice == Horn ? eighth * 2 : 2.2f;
      sound.Add({at, static_cast<float>(music.melodyKey + kScale[step]), length, .22f, music.melodyVoice});
    }
  }
  // Needed once, after the last note: only then is the loudest place of the mix known.
  sound.Finish(.22f);
  return sound;
}

// Reports a failure by name and returns false, but leaves it to the caller whether to go on.
bool Save(const Sound& sound, const std::filesystem::path& folder, const char* clip) {
  auto file = folder / (std::string(clip) + ".wav");
  if (sound.Save(file.native())) return true;
  std::fprintf(stderr, "%s can't be written\n", file.c_str());
  return false;
}

}  // namespace

// Ends with 0 when every clip was written, 1 when at least one wasn't, and 2 when the folder is
// missing from the command line.
int main(int count, char** arguments) {
  if (count != 2) {
    std::fprintf(stderr, "usage: make_sounds FOLDER\n");
    return 2;
  }
  std::filesystem::path folder = arguments[1];
  std::error_code error;
  // This form reports through `error` instead of throwing. A folder that can't be made shows
  // itself below, when the clips fail to be saved.
  std::filesystem::create_directories(folder, error);
  bool isDone = true;
  for (const Cue& cue : kCues) {
    for (size_t i = 0; i < cue.clips.size(); ++i) {
      // A fresh sound for each name, as the notes are computed anew at each pitch.
      Sound sound(cue.seconds, false);
      // A copy, so that raising the pitch leaves the table as it is for the next clip.
      for (Note note : cue.notes) {
        // Semitones, starting over after five: of the six battle clips from U_087 to U_092 the
        // last sounds like the first. This keeps long lists from climbing too high.
        note.pitch += static_cast<float>(i % 5);
        sound.Add(note);
      }
      sound.Finish(cue.peak);
      // Save stands before the &&, so that one failure doesn't keep the remaining clips from being
      // written.
      isDone = Save(sound, folder, cue.clips[i]) && isDone;
    }
  }
  // The same order as above, for the same reason.
  for (const Music& music : kMusic) isDone = Save(Compose(music), folder, music.clip) && isDone;
  return isDone ? 0 : 1;
}
