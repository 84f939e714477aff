// What a node can act: its clips, by name. They stand for animators, skeletons and picture sequences alike:
// lengths, events and ends are exact, while the motion may be as simple as a hop.
//
//   m_imgChest  img=chest +Clips rest=1,loop open=0.6,0.4:1 shake=0.3,pulse:0.1
//
// The first clip plays by itself when the node becomes active.
#pragma once

#include <optional>

#include "base/delegate.h"
#include "base/dict.h"
#include "engine/effects/clip.h"
#include "engine/scene/node.h"

// The id of an animation parameter, made from its name when the code is compiled.
class ClipParameter {
 public:
  constexpr ClipParameter(std::string_view name) : Id(More(kStart, name)) {}
  constexpr ClipParameter(const char* name) : ClipParameter(std::string_view(name)) {}
  ClipParameter(const std::string& name) : ClipParameter(std::string_view(name)) {}
  constexpr explicit ClipParameter(int32_t id) : Id(id) {}
  // "SkillIndex" with "2" is "SkillIndex2".
  constexpr ClipParameter With(std::string_view more) const { return ClipParameter(More(Id, more)); }

  int32_t Id;

 private:
  static constexpr int32_t kStart = static_cast<int32_t>(0x811c9dc5);
  static constexpr int32_t More(int32_t hash, std::string_view text) {
    for (char c : text)
      hash = static_cast<int32_t>((static_cast<uint32_t>(hash) ^ static_cast<uint8_t>(c)) * 0x01000193);
    return hash;
  }
};

class Clips : public Component {
 public:
  static void Fields(auto&& visit) {
    visit(Field{"speed", &Clips::Speed}, Field{"unscaled", &Clips::Unscaled}, Field{"unit", &Clips::Unit});
  }
  // In a layout text every other key is the name of a clip.
  void SetOther(std::string_view name, std::string_view text) { Add(ReadClip(name, text)); }
  void CopyOther(const Clips& from) { m_clips = from.m_clips; }

  float Speed = 1;
  bool Unscaled = false;  // acts on while the game is paused or slowed
  float Unit = 1;         // how many of the node's units a motion of 1 means, such as bob:1

  Event<const std::string&> OnEvent;  // the text of a clip's event, at its time
  Event<const std::string&> OnEnd;    // the name of a clip that has ended by itself; loops don't end

  void Add(Clip clip);  // replaces a clip of the same name
  // Takes over the clips of `other` in place of the own ones, and plays the first one.
  void ActAs(const Clips& other);
  const List<Clip>& All() const { return m_clips; }
  float Length(std::string_view name) const;  // 0 when there is no such clip

  // Plays the clip from its beginning, in place of what the track plays. False, and nothing changes, when there is
  // no such clip: it is then listed as missing content. `loop` overrules what the clip says.
  bool Play(std::string_view name, std::optional<bool> loop = {}, int32_t track = 0);
  // Plays the clip after everything that the track plays and has in its queue.
  bool Queue(std::string_view name, std::optional<bool> loop = {}, int32_t track = 0);
  void Replay(int32_t track = 0);  // plays the present clip from its beginning
  void Stop(int32_t track = 0);
  void StopAll();
  const std::string& Playing(int32_t track = 0) const;  // empty: the track plays nothing
  // Moves the clips on by hand: otherwise the frame does so.
  void Step(float seconds);

  // Parameters play the clips that are named after them: a trigger, or a flag that is set, "Death"; the number 2
  // "SkillIndex2". Taking the flag back, or the number 0, ends that clip and returns to the first one.
  void SetTrigger(ClipParameter parameter);
  void SetBool(ClipParameter parameter, bool value);
  void SetInt(ClipParameter parameter, int32_t value);
  void SetFloat(ClipParameter, float) {}  // no clip depends on one

  void OnEnable() override;
  void Update() override;
  void OnDisable() override;

 private:
  static constexpr int32_t kMostTracks = 8;
  struct Turn {
    int32_t Clip = -1;
    bool Loop = false;
  };
  struct Track {
    Turn Now;
    bool IsOn = false;
    bool Stays = false;  // its clip has ended, but its last pose is still seen
    float Time = 0;
    size_t NextMark = 0;
    uint32_t Run = 0;  // changes with every start and stop
    List<Turn> Waiting;
  };
  struct Setting {
    int32_t Value = 0;
    int32_t Clip = -1;  // the clip that this parameter has started
  };

  struct Pose {
    float Up = 0;
    Vec3 Size{1, 1, 1};
    float Turn = 0;
  };

  int32_t IndexOf(ClipParameter name) const;
  Turn Require(std::string_view name, std::optional<bool> loop) const;
  Track& TrackAt(int32_t track);
  void Begin(int32_t track, Turn turn);
  void Set(ClipParameter parameter, int32_t value, ClipParameter clip);
  void StepTrack(int32_t track, float seconds);
  void End(int32_t track);
  void AddMoves(const Clip& clip, float part, Pose& pose) const;
  void Show();
  void ShowPicture();

  List<Clip> m_clips;
  List<Track> m_tracks;
  Dict<int32_t, Setting> m_settings;
  struct {
    int32_t Clip = -1;
    int32_t Number = 0;
    std::string Picture, Own;  // the sequence's picture, and the one that
  } m_shown;                   // the node has without it
  Pose m_pose;                 // what the clips add to the node's own place
};
