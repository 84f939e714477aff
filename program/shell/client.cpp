#include "program/shell/client.h"

#include <algorithm>
#include <chrono>
#include <thread>

#include "base/console.h"
#include "base/file.h"
#include "base/format.h"
#include "client/battle/control/battle_sys.h"
#include "client/mini_games/mini_game_play_sys.h"
#include "core/resources/vq_resources.h"
#include "core/service/key_store.h"
#include "core/service/sdk_callback.h"
#include "engine/content/content.h"
#include "engine/frame/clock.h"
#include "engine/frame/frame.h"
#include "engine/frame/stand_still.h"
#include "engine/platform/desktop_platform.h"
#include "engine/prefs/prefs.h"
#include "engine/sound/speaker.h"
#include "engine/text/font.h"
#include "engine/ui/input.h"
#include "engine/ui/keys.h"
#include "engine/ui/pointer.h"
#include "engine/ui/screen.h"
#include "engine/ui/stage.h"
#include "program/shell/base_lib_mgr.h"
#include "program/shell/game_layouts.h"

namespace {
constexpr float kUnattendedFrame = 1.0f / 60;
constexpr int32_t kUnattendedFrames = 300;
constexpr int32_t kFramesOfTap = 30;
constexpr int32_t kUnseenRate = 10;  // frames a second of a minimised window: enough for servers
const Color kBackground = Color::Hex(0x8FD06B);

DesktopWindow::Place PlaceOf(const Options& options) {
  using enum DesktopWindow::Place;
  return options.Headless ? Memory : options.FitsScreen ? FitsScreen : Screen;
}

// Whether the battle has no line to other players. Until a battle for several has begun, they may still gather.
bool IsBattleHisOwn() {
  const BattleSys& battle = BattleSys::Instance();
  const BattleCoreSys& core = ShownBattle();
  return battle.IsRunningBattle() && !core.IsInRelayBattle() && (battle.IsSingleMode() || core.CurrentBattle());
}

void ShowIcon(DesktopWindow& window) {
  const std::optional<std::string> icon = Content::Read("art/sunflower.png");
  if (icon) Guarded("icon", [&] { window.SetIcon(ReadPng(*icon)); });
}
}  // namespace

Client::Client(const Options& options, DesktopPlatform& platform, const char* scene)
    : m_options(options),
      m_platform(platform),
      m_window("Merge and defend", options.Width, options.Height, PlaceOf(options)) {
  SetPictureSize(options.Width, options.Height);
  if (m_options.Headless && m_options.Frames == 0) m_options.Frames = kUnattendedFrames;
  if (!m_options.KeepsNothing) {
    ClearHalfWritten(m_platform.DataFolder());
    Prefs::Open(m_platform.DataFolder() + "/prefs.json");
  }
  if (!m_options.Headless) Speaker::Open();
  LoadFonts();
  if (!m_options.Headless) ShowIcon(m_window);
  Stage::Open();
  const bool startsUp = std::string_view(scene) == "SceneRelease";
  startsUp ? OpenStartupLayouts(m_options.Bundles) : OpenGameLayouts(m_options.Bundles);
  Frame::OnInput.Add<&Client::ReadInput>(this);
  BaseLibMgr::InitLib();
  if (m_options.KeepsNothing) VqKeyStore::RegistImp(nullptr);
  VqResources::LoadScene(scene, false);
}

Client::~Client() {
  Frame::OnInput.Remove<&Client::ReadInput>(this);
  Platform::OnQuit();
  Speaker::Close();
  Prefs::Save();
}

void Client::ReadInput() {
  bool focused = m_input.Focused;
  bool paused = m_input.Paused;
  m_window.Read(m_input);
  if (m_options.Headless) m_input.ScreenSize = m_pictureSize;
  Screen::SetSize(m_input.ScreenSize);
  if (m_input.Focused != focused) Platform::OnFocus(m_input.Focused);
  if (m_input.Paused != paused) {
    Platform::OnPause(m_input.Paused);
    Speaker::SetSilent(m_input.Paused);
    m_lastFrame = Clock::SinceStart();  // phones stop the program in between
  }
  if (m_input.WasPressed(Key::Escape) && !Input::Edited()) SDKCallback::BackBtnClickAction();
  Keys::Read(m_input);
  Input::Read(m_input, m_window.Composed());
  Pointer::Read(m_input);
  const Input* field = Input::Edited();
  m_window.SetTyping(field ? std::optional(field->CaretOnScreen()) : std::nullopt, field && field->Secret);
}

// How much of the last frame's time the game plays. Nobody loses a battle while the window is minimised. Where
// something took long to load, or the program was stopped, nothing jumps on: he sees what moves or flashes, and
// has his time to choose. But battles with other players go on, and so does the line to the server.
float Client::PlayedOf(float lastFrame) const {
  constexpr float kLongest = 0.2f;
  if (ShownBattle().IsInRelayBattle()) return lastFrame;
  const bool waits = m_input.Paused && (IsBattleHisOwn() || MiniGamePlaySys::Instance().IsRunning());
  return waits ? 0 : std::min(lastFrame, kLongest);
}

float Client::WaitForFrame() {
  if (m_isHurrying) return kUnattendedFrame;
  const double interval = 1.0 / (m_input.Paused ? kUnseenRate : Frame::TargetRate());
  const double left = m_beat.Next(interval) - Clock::SinceStart();
  if (left > 0) {
    m_input.Paused ? m_window.AwaitEvent(left) : std::this_thread::sleep_for(std::chrono::duration<double>(left));
  }
  const double now = Clock::SinceStart();
  m_beat.Take(now, interval);
  return static_cast<float>(now - std::exchange(m_lastFrame, now));
}

void Client::Draw(const DrawList& list, Vec2 size, Color background) {
  m_renderer.Draw(list, {{0, 0}, size}, static_cast<int32_t>(size.x), static_cast<int32_t>(size.y), background);
}

void Client::SetPictureSize(int32_t width, int32_t height) {
  m_pictureSize = {static_cast<float>(width), static_cast<float>(height)};
}

Bitmap Client::Picture() { return Picture(Stage::List(), m_input.ScreenSize, kBackground); }

Bitmap Client::Picture(const DrawList& list, Vec2 size, Color background) {
  Draw(list, size, background);
  return m_renderer.Read();
}

// Takes the next tap of the options, as soon as it is possible.
void Client::TapNext() {
  if (m_tapped == m_options.Taps.size()) return;
  try {
    Pointer::Tap(m_options.Taps[m_tapped]);
    ++m_tapped;
  } catch (const GameError& error) {
    m_whyNoTap = error.what();
  }
}

bool Client::Run() {
  m_lastFrame = Clock::SinceStart();
  const bool isFilm = m_options.Shot.find("{0}") != std::string::npos;
  int32_t frames = 0;
  while (!m_input.Quit && !m_platform.IsQuitting()) {
    float seconds = WaitForFrame();
    if (frames > 0 && frames % kFramesOfTap == 0) TapNext();
    const float played = PlayedOf(seconds);
    RunFrame(seconds, played);
    Speaker::Update(played > 0 ? seconds : 0);  // what sounds goes on meanwhile
    bool isLast = ++frames == m_options.Frames;
    bool isKept = isLast ? !m_options.Shot.empty() : isFilm;
    // Without a window only pictures that are saved have to be drawn, and in a minimised window none.
    const bool isSeen = !m_options.Headless && !m_input.Paused;
    if (isSeen || isLast || isKept) Draw(Stage::List(), m_input.ScreenSize, kBackground);
    if (isKept) SavePng(Format(m_options.Shot, frames), m_renderer.Read());
    if (!m_input.Paused) m_window.Present();
    if (isLast && m_tapped < m_options.Taps.size()) throw GameError(m_whyNoTap);
    if (isLast) return false;
  }
  // Reports taps that are left when the game ends by itself, as it does when the start-up fails.
  if (m_options.Headless && m_tapped < m_options.Taps.size()) {
    throw GameError("the game has ended before the tap on " + m_options.Taps[m_tapped]);
  }
  return m_platform.IsRestarting();
}
