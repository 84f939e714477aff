#include "features/social/announcement/game_world_tip.h"

#include <algorithm>
#include <deque>

#include "base/format.h"
#include "core/time/game_time.h"
#include "features/social/announcement/announcement_ui.h"
#include "proto/chat.h"
#include "proto/result.h"
#include "ui/popup/common_ui_controller.h"
#include "ui/window/window_classes.h"

struct GameWorldTip : Bound<GameWorldTip, GameWorldTipView, UIWindow>, ShowsBroadcast {
  UIWindowType GetWindowType() override { return UIWindowType::WindowTop; }
  ModalType GetModalType() override { return ModalType::NoneType; }
  bool IsFixedUI() override { return true; }
  void OnCreate() override { SetFit(m_rectContainer, true, 0, true); }

  void AddMessage(const Ref<net::CSBroadcastNotifyRes>& msg) override {
    std::vector<FormatArg> values;
    for (int32_t i = 0; i < msg->FormatMsg->ParamCnt; ++i) values.emplace_back(msg->FormatMsg->Params[i]);
    std::string text = values.empty() ? msg->Msg : FormatList(msg->Msg, values);
    std::ranges::replace(text, '\n', ' ');  // all of it runs in one line
    m_waiting.push_back({std::move(text), values.empty() ? "" : msg->Msg});
    LeaveOutOldNews();
    if (m_way == 0) ShowNext();
  }

  void OnUpdate() override {
    if (m_way == 0) return;
    constexpr float kSpeed = 150;
    m_gone += kSpeed * GameTime::deltaTime;
    if (m_gone >= m_way) return ShowNext();
    // The longer the text, the slower it goes: the whole of it can be read.
    Place(m_start - 2 * m_start * m_gone / m_way);
  }

 private:
  struct Message {
    std::string Text;
    std::string Kind;  // the words around the names and numbers; empty: it has none
  };

  // On a busy evening players win faster than the bar can tell. What the game announces doesn't wait for all that,
  // and is never left out: nothing of its kind comes after it.
  void LeaveOutOldNews() {
    constexpr int64_t kMost = 5;
    const auto isNews = [](const Message& each) { return !each.Kind.empty(); };
    if (std::ranges::count_if(m_waiting, isNews) <= kMost) return;
    const auto isOld = [&](const Message& each) {
      return isNews(each) && std::ranges::count(m_waiting, each.Kind, &Message::Kind) > 1;
    };
    const auto old = std::ranges::find_if(m_waiting, isOld);
    if (old != m_waiting.end()) m_waiting.erase(old);
  }
  void ShowNext() {
    m_way = m_gone = 0;
    if (m_waiting.empty()) return Close();
    m_textTip->SetText(m_waiting.front().Text);
    m_waiting.pop_front();
    constexpr float kStart = 560;
    const float width = m_textTip->PreferredWidth();
    m_way = width + 2 * kStart;
    m_start = std::max(kStart, (width + m_textTip->GetNode()->Parent()->Size().x) / 2);
    Place(m_start);
  }
  void Place(float x) { m_textTip->GetNode()->GetRect()->Anchored.x = x; }

  std::deque<Message> m_waiting;
  float m_way = 0;    // of the text that is shown; 0: none
  float m_start = 0;  // of its middle: all of it is still beyond the edge
  float m_gone = 0;
};

void InGame_announcement() { RegisterWindows<GameWorldTip>(); }
