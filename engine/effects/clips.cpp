/*
 * Plays clips on the tracks of a node. Each Update steps every running track, which raises the
 * events whose time has come and starts over, ends or goes on to the next waiting clip. Then Show
 * adds up the poses of all tracks that run or stay and applies the difference to the node, and
 * ShowPicture sets the frame. Tracks and settings refer to clips by index. Since listeners run in
 * the middle of a step, each track counts its runs, so that StepTrack notices when its clip has
 * been replaced or stopped.
 */
#include "engine/effects/clips.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "base/console.h"
#include "engine/content/content.h"
#include "engine/frame/clock.h"
#include "engine/ui/image.h"
#include "engine/ui/sprite.h"

void Clips::Add(Clip clip) {
  int32_t index = IndexOf(clip.Name);
  if (index < 0) return m_clips.push_back(std::move(clip));
  // Replaced in place, so that the indices held by tracks and settings still fit.
  m_clips[index] = std::move(clip);
}

void Clips::ActAs(const Clips& other) {
  // Must come before the clips are exchanged: it takes back pose and picture, and the tracks'
  // indices belong to the old list.
  StopAll();
  m_settings.Clear();
  m_clips = other.m_clips;
  m_shown = {};
  if (!m_clips.empty()) Begin(0, {0, m_clips[0].Loop});
}

int32_t Clips::IndexOf(ClipParameter name) const {
  for (size_t i = 0; i < m_clips.size(); ++i) {
    if (ClipParameter(m_clips[i].Name).Id == name.Id) return static_cast<int32_t>(i);
  }
  return -1;
}

float Clips::Length(std::string_view name) const {
  int32_t index = IndexOf(name);
  return index < 0 ? 0 : m_clips[index].Length;
}

Clips::Turn Clips::Require(std::string_view name, std::optional<bool> loop) const {
  int32_t index = IndexOf(name);
  if (index >= 0) return {index, loop.value_or(m_clips[index].Loop)};
  Content::ReportMissing("clip", GetNode()->Path().append(" ").append(name));
  return {};
}

Clips::Track& Clips::TrackAt(int32_t track) {
  if (track < 0 || track >= kMostTracks) RaiseOutOfRange(static_cast<size_t>(track), kMostTracks);
  // Tracks come into being when first used. This may move the others, so a reference to a track
  // must not be kept over a call that can add one.
  if (track >= m_tracks.Count()) m_tracks.resize(static_cast<size_t>(track) + 1);
  return m_tracks[track];
}

// Leaves the waiting clips alone, since End begins the next of them here; Play and Stop clear them
// first. A turn without a clip switches the track off.
void Clips::Begin(int32_t track, Turn turn) {
  Track& on = TrackAt(track);
  on.Now = turn;
  on.IsOn = turn.Clip >= 0;
  on.Stays = false;
  on.Time = 0;
  on.NextMark = 0;
  ++on.Run;
}

bool Clips::Play(std::string_view name, std::optional<bool> loop, int32_t track) {
  Turn turn = Require(name, loop);
  if (turn.Clip < 0) return false;
  TrackAt(track).Waiting.clear();
  Begin(track, turn);
  return true;
}

bool Clips::Queue(std::string_view name, std::optional<bool> loop, int32_t track) {
  Turn turn = Require(name, loop);
  if (turn.Clip < 0) return false;
  if (TrackAt(track).IsOn) {
    TrackAt(track).Waiting.push_back(turn);
  } else {
    Begin(track, turn);
  }
  return true;
}

void Clips::Replay(int32_t track) {
  if (!Playing(track).empty()) Begin(track, m_tracks[track].Now);
}

void Clips::Stop(int32_t track) {
  TrackAt(track).Waiting.clear();
  Begin(track, {});
  // Takes the pose back at once instead of at the next step.
  Show();
}

void Clips::StopAll() {
  for (int32_t track = 0; track < m_tracks.Count(); ++track) Stop(track);
}

const std::string& Clips::Playing(int32_t track) const {
  static const std::string nothing;
  bool isOn = track >= 0 && track < m_tracks.Count() && m_tracks[track].IsOn;
  return isOn ? m_clips[m_tracks[track].Now.Clip].Name : nothing;
}

// An unchanged value does nothing, so it can be set in every frame without starting the clip anew.
// When a value leads to no clip, the first clip returns, but only if track 0 still holds the one
// this setting chose; whatever was played since then goes on.
void Clips::Set(ClipParameter parameter, int32_t value, ClipParameter clip) {
  Setting& setting = m_settings[parameter.Id];
  if (setting.Value == value) return;
  int32_t before = setting.Clip;
  setting = {value, value == 0 ? -1 : IndexOf(clip)};
  if (setting.Clip >= 0) {
    Play(m_clips[setting.Clip].Name);
  } else if (before >= 0 && TrackAt(0).Now.Clip == before) {
    Play(m_clips[0].Name);
  }
}

void Clips::SetTrigger(ClipParameter parameter) {
  int32_t clip = IndexOf(parameter);
  if (clip >= 0) Play(m_clips[clip].Name);
}

void Clips::SetBool(ClipParameter parameter, bool value) { Set(parameter, value, parameter); }

void Clips::SetInt(ClipParameter parameter, int32_t value) {
  Set(parameter, value, parameter.With(std::to_string(value)));
}

void Clips::Step(float seconds) {
  // A listener may destroy this component, so the handle is asked before any member is touched.
  Handle<Clips> self = this;
  for (int32_t track = 0; self && track < m_tracks.Count(); ++track) StepTrack(track, seconds);
  if (self) Show();
}

// Listeners may play something else, stop everything or destroy the node at any event, so that is checked after
// each.
void Clips::StepTrack(int32_t track, float seconds) {
  if (!m_tracks[track].IsOn) return;
  Handle<Clips> self = this;
  const uint32_t run = m_tracks[track].Run;
  // Begin and End both raise Run, so this turns false even when a listener starts the same clip
  // again.
  auto isOn = [&] { return self && m_tracks[track].Run == run; };
  float now = m_tracks[track].Time + seconds;
  while (isOn()) {
    const float length = m_clips[m_tracks[track].Now.Clip].Length;
    // Stops at the end so that the last marks still come before the clip starts over. With length
    // 1, time 0.9 and a step of 0.3, the first round tells the marks up to 1, the second those
    // from 0 to 0.2. A long step goes through several rounds.
    m_tracks[track].Time = std::min(now, length);
    while (isOn()) {
      Track& on = m_tracks[track];
      const List<Clip::Mark>& marks = m_clips[on.Now.Clip].Marks;
      if (on.NextMark >= marks.size() || marks[on.NextMark].Time > on.Time) break;
      // Copied, and counted as told, before the call: the listener may change the clips or step
      // on.
      std::string event = marks[on.NextMark++].Event;
      Guarded("clip event", [&] { OnEvent(event); });
    }
    if (!isOn() || now < length) return;
    if (!m_tracks[track].Now.Loop) return End(track);
    now -= length;
    m_tracks[track].NextMark = 0;
  }
}

void Clips::End(int32_t track) {
  Track& on = m_tracks[track];
  std::string name = m_clips[on.Now.Clip].Name;
  on.IsOn = false;
  on.Stays = m_clips[on.Now.Clip].Stays;
  ++on.Run;
  if (!on.Waiting.empty()) {
    Turn next = on.Waiting.front();
    on.Waiting.erase(on.Waiting.begin());
    Begin(track, next);
  }
  // Comes last, when the next clip has already begun, so a listener's Play wins over it. Nothing
  // here touches the object afterwards, as it may be gone.
  Guarded("clip end", [&] { OnEnd(name); });
}

void Clips::OnEnable() {
  bool isPlaying = std::any_of(m_tracks.begin(), m_tracks.end(), [](const Track& track) { return track.IsOn; });
  if (!isPlaying && !m_clips.empty()) Begin(0, {0, m_clips[0].Loop});
}

void Clips::OnDisable() {
  // If only this component is switched off, its clips stand still. If the whole node is, they begin anew next
  // time.
  if (!Enabled()) return;
  StopAll();
  m_settings.Clear();
}

void Clips::Update() { Step((Unscaled ? Clock::UnscaledDelta() : Clock::Delta()) * Speed); }

void Clips::AddMoves(const Clip& clip, float part, Pose& pose) const {
  constexpr float kPi = std::numbers::pi_v<float>;
  const float wave = std::sin(part * 2 * kPi);
  const bool hops = std::ranges::any_of(clip.Moves, [](auto& move) { return move.Kind == Clip::Motion::Hop; });
  // On the ground `wave` is 0 and this is -1: squash:0.1 makes the node 1.1 wide and 0.9 high. At
  // the top of the hop it is 1, which turns the two around.
  const float tall = hops ? 2 * std::abs(wave) - 1 : wave;  // who hops is tall in the air, and low on the ground
  for (const auto& [kind, amount] : clip.Moves) {
    switch (kind) {
      case Clip::Motion::Bob: pose.Up += amount * Unit * wave; break;
      case Clip::Motion::Hop: pose.Up += amount * Unit * std::abs(wave); break;
      case Clip::Motion::Rise: pose.Up += amount * Unit * part; break;
      case Clip::Motion::Pulse: pose.Size = pose.Size * (1 + amount * std::sin(part * kPi)); break;
      case Clip::Motion::Squash: pose.Size = pose.Size * Vec3(1 - amount * tall, 1 + amount * tall, 1); break;
      case Clip::Motion::Flat: pose.Size.y *= 1 - amount * part; break;
      case Clip::Motion::Shrink: pose.Size = pose.Size * (1 - amount * part); break;
      case Clip::Motion::Turn: pose.Turn -= amount * part; break;
      case Clip::Motion::Sway: pose.Turn -= amount * wave; break;
    }
  }
}

// The clips' pose is added to what others do with the node: only the difference to the last pose is applied.
void Clips::Show() {
  Pose pose;
  for (const Track& track : m_tracks) {
    if (!track.IsOn && !track.Stays) continue;
    const Clip& clip = m_clips[track.Now.Clip];
    // An ended clip keeps its full time, so one that stays is shown with part 1.
    AddMoves(clip, track.Time / clip.Length, pose);
  }
  ShowPicture();
  Node& node = *GetNode();
  if (pose.Up != m_pose.Up) node.SetPosition(node.Position() + Vec3(0, pose.Up - m_pose.Up));
  if (pose.Size != m_pose.Size && m_pose.Size.x * m_pose.Size.y != 0) {
    // Sizes multiply, so the step is a ratio: from 1.2 to 1.5 the scale grows by 1.25, and what
    // others did to it is kept.
    const Vec3 more(pose.Size.x / m_pose.Size.x, pose.Size.y / m_pose.Size.y, pose.Size.z / m_pose.Size.z);
    node.Scale = node.Scale * more;
  }
  if (pose.Turn != m_pose.Turn) {
    node.Rotation = Quat::FromEuler({0, 0, pose.Turn - m_pose.Turn}) * node.Rotation;
  }
  m_pose = pose;
}

void Clips::ShowPicture() {
  Image* image = GetNode()->Get<Image>();
  Sprite* sprite = GetNode()->Get<Sprite>();
  if (!image && !sprite) return;
  const PictureName& shows = image ? image->Shows : sprite->Shows;
  auto show = [&](const std::string& name) { image ? image->SetSprite(name) : sprite->SetSprite(name); };
  // Only one picture can be shown, so the lowest track with frames wins.
  const auto track = std::find_if(m_tracks.begin(), m_tracks.end(), [&](const Track& each) {
    return (each.IsOn || each.Stays) && m_clips[each.Now.Clip].Frames != 0;
  });
  if (track == m_tracks.end()) {
    // Gives the node its own picture back, unless others have set another one meanwhile.
    if (m_shown.Clip >= 0 && shows.Name() == m_shown.Picture) show(m_shown.Own);
    m_shown = {};
    return;
  }
  const Clip& clip = m_clips[track->Now.Clip];
  // Of 8 frames, half the time gives 4 + 1 = 5. At the very end the product is 8, which the limit
  // holds at 7, so the last number is 8.
  const int32_t number =
      1 +
      std::min(static_cast<int32_t>(track->Time / clip.Length * static_cast<float>(clip.Frames)), clip.Frames - 1);
  if (m_shown.Clip == track->Now.Clip && m_shown.Number == number) return;
  // A picture other than the last one shown here was set by someone else, so it becomes the one to
  // return to.
  if (shows.Name() != m_shown.Picture) m_shown.Own = shows.Name();
  m_shown.Clip = track->Now.Clip;
  m_shown.Number = number;
  m_shown.Picture = (clip.PictureName[0] == '_' ? m_shown.Own : "") + clip.PictureName + std::to_string(number);
  show(m_shown.Picture);
}
