// The texts and the bar of the start screen.
#include "client/startup/zadoz_startup.h"
#include "engine/frame/clock.h"
#include "engine/platform/platform.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/update/startup_text.h"

namespace {
constexpr double kMegabyte = 1024 * 1024;
}

void ZAdozStartup::ShowText(const std::string& title) { m_title->SetText(title); }

void ZAdozStartup::SetProgress(int64_t curValue, int64_t maxValue) {
  m_process->Max = static_cast<float>(maxValue);
  m_process->SetValue(static_cast<float>(curValue));
  m_process->SetActive(true);
}

void ZAdozStartup::ShowProgressBar(bool show) { m_process->SetActive(show); }

void ZAdozStartup::StartTickTitle(uint32_t textId) {
  m_tickPrefix = StartupTextConfigMgr::GetText(textId);
  m_tickSince = Clock::UnscaledTime();
}

// On a screen that is wider than the design, the height of the screen decides how large everything is.
void ZAdozStartup::FitScreen() {
  Canvas& canvas = *GetNode()->Find("Canvas")->Get<Canvas>();
  Vec2 screen = Screen::Size();
  canvas.MatchHeight = screen.x * canvas.Reference.y > screen.y * canvas.Reference.x ? 1.0f : 0.0f;
}

void ZAdozStartup::Update() {
  if (!m_confirmUIIos) return;  // the layout is damaged
  FitScreen();
  double now = Clock::UnscaledTime();
  if (!m_tickPrefix.empty()) {
    constexpr double kPerDot = 0.5;
    size_t dots = (static_cast<size_t>((now - m_tickSince) / kPerDot) + 1) % 4;
    ShowText(m_tickPrefix + std::string(dots, '.'));
  }
  if (m_download.Begin > 0 && now >= m_download.Redraw) ShowDownLine();
}

void ZAdozStartup::BeginDownload() {
  if (m_download.Begin > 0) return;
  m_download.Begin = Clock::UnscaledTime();
  ShowDownLine();
}

void ZAdozStartup::ShowDownInfo(int64_t downSize, int64_t totalSize, int64_t newBytes, bool init) {
  if (init) m_download = {.Total = totalSize};
  m_download.Arrived += newBytes;
  m_download.Size = downSize;
  if (m_download.Begin > 0) ShowDownLine();
}

void ZAdozStartup::EndDownload() {
  m_lastDownload = m_download;
  m_lastDownloadSeconds = m_download.Begin > 0 ? Clock::UnscaledTime() - m_download.Begin : 0;
  m_download = {};
}

void ZAdozStartup::ShowDownLine() {
  double now = Clock::UnscaledTime();
  m_download.Redraw = now + 1;
  bool isOnline = Platform::Get().Network() != NetworkKind::None;
  double seconds = now - m_download.Begin;
  double speed = isOnline && seconds > 0 ? static_cast<double>(m_download.Arrived) / seconds : 0;
  int64_t percent = m_download.Total > 0 ? m_download.Size * 100 / m_download.Total : 0;
  ShowText(StartupTextConfigMgr::GetText(StartupTextDefine::ID_STARTUP_TXT_DOWNINFO, GetDataSize(m_download.Size),
                                         GetDataSize(m_download.Total), percent,
                                         GetDownDataSize(static_cast<int64_t>(speed))));
}

std::string ZAdozStartup::GetDataSize(int64_t size) {
  return NumberText(static_cast<double>(size) / kMegabyte, "0.000") + "M";
}

std::string ZAdozStartup::GetDownDataSize(int64_t size) {
  if (size > kMegabyte) return NumberText(static_cast<double>(size) / kMegabyte, "0.00") + "M";
  return size < 1025 ? NumberText(size) + "B" : NumberText(static_cast<double>(size) / 1024, "0.00") + "KB";
}
