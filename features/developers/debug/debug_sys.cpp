/*
 * Keeps the debug panel with the frame rate and the screen layer for debug lines, both under one
 * node that is made on first use. Each update counts frames and time, and at intervals turns them
 * into a new sample text, to which the rate of the latest frame is added every time. The layer
 * opens a draw list, runs its event and closes the list again. Registering the system also adds
 * the console command for the battle lines.
 */
#include "features/developers/debug/debug_sys.h"

#include <malloc.h>

#include "base/format.h"
#include "client/battle/core/battle_core_sys.h"
#include "core/package/base_config_info.h"
#include "core/quality/lod.h"
#include "core/resources/vq_resources.h"
#include "core/resources/web/vq_webgl_helper.h"
#include "core/service/vq_platform.h"
#include "core/singleton/game_parts.h"
#include "engine/draw/shapes.h"
#include "engine/frame/clock.h"
#include "engine/frame/frame.h"
#include "engine/ui/camera.h"
#include "engine/ui/event_trigger.h"
#include "engine/ui/stage.h"
#include "engine/ui/text.h"
#include "engine/window/desktop_window.h"
#include "features/developers/debug/battle_gizmos.h"
#include "game/gm/client_gm.h"
#include "ui/window/ui_assets.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr float kSampleSeconds = 0.5f;
// The least time that a sample must cover, which also keeps the division by it away from zero.
constexpr float kLeastSample = 0.01f;
constexpr float kSlow = 20;
const Color kWell = Color::Hex(0x808080);
const Color kBad = Color::Hex(0xFF0000);

// The memory that the whole program has allocated, in MiB.
size_t AllocatedMemory() { return mallinfo2().uordblks >> 20; }

// In a relay battle the frame delay, the queue, the smoothing window and the client's status
// follow the rate.
std::string BattleText() {
  const BattleCoreSys& battle = ShownBattle();
  if (!battle.IsInRelayBattle()) return Format("B:{0}", battle.BattleFps());
  return Format("B:{0}-{1}-{2}-{3}[{4}]", battle.BattleFps(), battle.DelayFrameCount(), battle.FrameCountInQueue(),
                battle.SmoothWindowCount(), battle.ClientStatus());
}

// The bundle counts come first if bundles are in use, on the web as well; the shorter web form is
// only for running without them. The pool counts are added in each case.
std::string ResourcesText() {
  std::string assets;
  if (VqResources::IsUseAssetBundle()) {
    assets = Format("A({0}-{1}-{2})", VqResources::GetAllAssetBundleCount(),
                    VqWebGLHelper::GetPreloadResourceCount(), VqResources::GetAssetBundleLoadingStackCount());
  } else if (VqPlatform::IsWebGLMode()) {
    assets = Format("P({0})", VqWebGLHelper::GetPreloadResourceCount());
  }
  return assets + Format("GP({0}-{1}-{2}-{3})", VqResources::GetGoPoolObjectCount(),
                         VqResources::GetCacheResourceCount(), VqResources::GetDelayFreeObjectCount(),
                         VqResources::GetFreedDelayCount());
}
}  // namespace

bool DebugSys::OnInit() {
  if (BaseConfigInfo::showFps) OpenFpsPannel();
  return true;
}

Handle<Node> DebugSys::GetDebugGo() {
  if (m_debugGo) return m_debugGo;
  Node* root = InstantiateUI("Debug/DebugGO", nullptr);
  if (root) root->EnterScene(true);
  // A failed load stores null, so the next call tries again.
  return m_debugGo = root;
}

Handle<DebugOnGuiBehaviour> DebugSys::GetOnGuiBehaviour() {
  return GetDebugGo() ? &m_debugGo->GetOrAdd<DebugOnGuiBehaviour>() : nullptr;
}

void DebugOnGuiBehaviour::Draw(const Spot& spot) {
  // The list is lent for the time of the event only. Clearing it afterwards makes a late DrawLine
  // do nothing instead of writing to an old list.
  m_list = &Stage::BeginOnScreen(spot, Colors, SortingLayer, SortingOrder);
  m_onGui(*this);
  m_list = nullptr;
}
void DebugOnGuiBehaviour::DrawLine(Vec3 from, Vec3 to, Color color) {
  constexpr float kWidth = 2;
  const Handle<Camera> camera = UISys::Instance().WorldCamera;
  if (camera && m_list) ::DrawLine(*m_list, camera->WorldToScreen(from), camera->WorldToScreen(to), kWidth, color);
}

void DebugSys::OpenFpsPannel() {
  // A second call changes nothing, so Drag is bound only once.
  if (m_panel || !GetDebugGo()) return;
  m_panel = m_debugGo->Find("m_goFps");
  m_panel->SetActive(true);
  m_text = m_panel->Find("Text")->Get<Text>();
  m_panel->Get<EventTrigger>()->Drag.Add<&DebugSys::Drag>(this);
}

// Both pointer places are converted while the panel still stands where it was, and their
// difference is the step. This keeps the point that was grabbed under the pointer.
void DebugSys::Drag(const PointerEvent& event) {
  PointerEvent before = event;
  before.Position = event.Position - event.Delta;
  Vec2 way = event.In(*m_panel) - before.In(*m_panel);
  m_panel->SetPosition(m_panel->Position() + Vec3(way, 0));
}

void DebugSys::OnUpdate() {
  if (!m_panel) return;
  float seconds = Clock::UnscaledDelta();
  m_accum += seconds;
  m_wait -= Clock::Delta();
  ++m_frames;
  // The wait runs on game time and the sum on unscaled time. If game time stands still, the old
  // sample stays and the sum grows, and the next sample covers the whole pause.
  if (m_wait <= 0 && m_accum >= kLeastSample) {
    SetCustomShowText(BattleText());
    m_sample = Sample();
  }
  // Cut down to a whole number: 0.016 seconds show as 62. A frame of almost no length shows 10000
  // instead of dividing by zero.
  int32_t now = seconds > 0.00001f ? static_cast<int32_t>(1 / seconds) : 10000;
  m_text->SetText(Format("{0}/{1}", m_sample, now));
}

// Needs m_accum above zero, which OnUpdate checks. 32 frames in 0.5 seconds give 64.0. It then
// starts the next sample by clearing the counts and setting the wait.
std::string DebugSys::Sample() {
  float rate = static_cast<float>(m_frames) / m_accum;
  // A rate of exactly 20 is already bad.
  m_text->Tint = rate > kSlow ? kWell : kBad;
  m_frames = 0;
  m_accum = 0;
  m_wait = kSampleSeconds;
  return Format("{0:0.0}Q({1}-{2}-{3})M(C{4}){5}{6}", rate, ZundaLodMgr::Instance().LodLevel(),
                DesktopWindow::SwapInterval(), Frame::TargetRate(), AllocatedMemory(), ResourcesText(),
                m_customText);
}

void InGame_debug_sys() {
  AddSystem<DebugSys>();
  ClientGm::Instance().RegGmCmd("gizmos", [](const ClientGm::Words&) { SwitchBattleGizmos(); });
}
