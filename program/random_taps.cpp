#include "program/random_taps.h"

#include <chrono>
#include <random>
#include <thread>

#include "base/text.h"
#include "client/walk/walker.h"
#include "config/rows/goods.h"
#include "core/service/sdk_callback.h"
#include "engine/ui/button.h"
#include "engine/ui/pointer.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/tables/item_config_mgr.h"
#include "program/heard_exceptions.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr std::string_view kWealth =
    "chapter 6,addmoney 2 99999999,addmoney 3 999999,addmoney 5 999999,addmoney 7 99999,"
    "addmoney 10 999999,addgear 5,addgear 4,addrune 5 2,addplant 105 50,level 40";
// Commands to the stand-in server. They come at random, while the player looks at something else.
constexpr std::string_view kEvents =
    "levelup,nextday,letter,mail,visitor,thief,invites,kicked,league,ripen,farmlevel 8,monthcard,passexp 100,"
    "addgear 5,addrune 5 1,addbeast 1,fillbag 5,addplant 110 50,addmoney 2 -99999999,addmoney 2 9999999,watchad,"
    "refuse,close,restart";

class RandomTaps {
 public:
  RandomTaps(Walker& player, int32_t seed) : m_player(player), m_random(static_cast<uint32_t>(seed)) {}

  bool Run(int32_t taps) {
    constexpr int32_t kTapsOfTrip = 40;
    for (Ptr<const ResDef::GoodsConfig> goods : ItemTables().GetGoodsAllConfigs()) {
      QexUtil::ExcuteGM(Format("additem {0} {1}", goods->ItemID, Below(3) == 0 ? 3 : 500));
    }
    for (std::string_view gift : Split(kWealth, ',')) QexUtil::ExcuteGM(std::string(gift));
    if (!m_player.Until([] { return CurPlayer()->Level() == 40; }) || !ComeHome()) return false;
    while (m_taps < taps) {
      if (!TapSomething() || (m_taps % kTapsOfTrip == 0 && !ComeHome())) return false;
    }
    return ComeHome();
  }

 private:
  size_t Below(size_t end) { return m_random() % end; }

  // False, and a report, when the tap has raised an exception.
  bool TapSomething() {
    constexpr float kWaits[] = {0.02f, 0.02f, 0.3f, 1.5f};  // seconds until the next tap; answers may come later
    ++m_taps;
    if (Below(60) == 0) {
      const auto events = Split(kEvents, ',');
      const std::string event(events[Below(events.size())]);
      m_player.Say("{0}: {1}", m_taps, event);
      QexUtil::ExcuteGM(event);
    }
    if (!TapButton()) Pointer::Tap(Vec2{30, 30});  // closes most windows
    // The frames here take no real time: this gives the request time to leave in the same frame in every run.
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    m_player.Wait(kWaits[Below(std::size(kWaits))]);
    const std::string faults = m_exceptions.Take();
    if (!faults.empty()) m_player.Say("After tap {0}: {1}", m_taps, faults);
    return faults.empty();
  }

  // Taps a button, mostly one of the topmost window, because others are covered.
  bool TapButton() {
    const Handle<UIWindow> top = UISys::Mgr().GetWindowInReach();
    const Node& place = top && Below(4) != 0 ? *top->m_go : *UISys::Mgr().CanvasTrans();
    const std::vector<Button*> buttons = place.GetAll<Button>(false);
    const bool mayRepeat = Below(4) == 0;
    for (int32_t tries = 0; tries < 20 && !buttons.empty(); ++tries) {
      const Node& button = *buttons[Below(buttons.size())]->GetNode();
      const std::string path = PathOf(button);
      if (LeadsOut(path) || (path == m_last && !mayRepeat)) continue;
      try {
        Pointer::Tap(button);
        m_player.Say("{0}: {1}", m_taps, path);
        m_last = path;
        return true;
      } catch (const GameError&) {  // the button is covered
      }
    }
    m_last.clear();
    return false;
  }

  // Logs in again if the player is at the login, where the back key would end the game. False when he isn't there.
  bool LogIn() {
    const Handle<UIWindow> top = UISys::Mgr().GetWindowInReach();
    if (!top || top->ClassName() != "MainLoginUI") return false;
    const bool isAskedForAccount = top->m_go->Find("m_rectContainer/SwitchActFrame")->Active();
    return m_player.Tap(isAskedForAccount ? "MainLoginUI/m_rectContainer/SwitchActFrame/m_btnLogin"
                                          : "MainLoginUI/m_rectContainer/m_btnStart");
  }

  bool ComeHome() {
    constexpr int32_t kPatience = 300;
    constexpr float kSeen = 2;  // until then the back key doesn't close what has opened
    for (int32_t tries = 0; tries < kPatience; ++tries) {
      if (m_player.Until([] { return UISys::Mgr().IsGameMainInTop(); }, kSeen)) return true;
      if (LogIn()) continue;
      SDKCallback::BackBtnClickAction();
      // By chance, and not by turns: when he has changed his line-up, one press of the back key opens the question
      // whether he saves it, and the next one closes it. He has to answer.
      if (Below(2) == 0 && !TapSomething()) return false;
    }
    m_player.Say("After tap {0} there is no way back to the main screen.", m_taps);
    return false;
  }

  Walker& m_player;
  std::mt19937 m_random;
  HeardExceptions m_exceptions;
  int32_t m_taps = 0;
  std::string m_last;
};
}  // namespace

bool LeadsOut(std::string_view path) {
  return path.ends_with("m_btnLogout") || path.find("SvrList/") != path.npos;
}

std::string PathOf(const Node& node) {
  if (!node.Parent()) return node.Name;
  int32_t shown = 0;
  bool isFirst = true;
  for (const Node* each : node.Parent()->Children()) {
    if (each == &node) break;
    if (each->Name != node.Name) continue;
    isFirst = false;
    shown += each->ActiveSelf();
  }
  const std::string path = Format("{0}/{1}", PathOf(*node.Parent()), node.Name);
  return isFirst ? path : Format("{0}[{1}]", path, shown);
}

bool TapAtRandom(Walker& player, int32_t seed, int32_t taps) {
  player.Say("The player taps whatever he finds, with the seed {0}.", seed);
  const bool isGood = RandomTaps(player, seed).Run(taps);
  player.Say(isGood ? "Nothing breaks." : "To see it again: --walk taps --seed {0}", seed);
  return isGood;
}
