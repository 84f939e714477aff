/*
 * Walks through the console as a developer would, against a server that really answers. It first
 * checks that nothing opens while developer mode is off, then types commands, taps a quick command
 * and a batch, takes an item from a picker and moves the clock. The order matters, because each
 * step relies on the console being open or closed as the one before left it.
 */
#include "client/walk/walker.h"
#include "core/package/developer.h"
#include "engine/frame/clock.h"
#include "engine/ui/scroll_view.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/text/time_util.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr const char* kLine = "GMPanel/Panel/m_inputOldGm";
constexpr const char* kCommands = "GMPanel/Panel/Lists/Left/Rows/m_tfLeft/GMQuickItem";
constexpr const char* kBatches = "GMPanel/Panel/MoreLists/Batch/Rows/m_tfBatch/GMQuickItem";
constexpr const char* kOthers = "GMPanel/Panel/MoreLists/Other/Rows/m_tfOther/GMQuickItem";
constexpr uint32_t kFertiliser = 3001;

// Picks one of several nodes with the same path, counted from 0.
std::string Row(const char* path, int32_t index) { return Format("{0}[{1}]", path, index); }
int32_t Fertiliser() { return CurPlayer()->EquipData->GetItemCountByItemId(kFertiliser); }
bool IsOpen() { return Walker::IsOpen("GMPanel"); }

// Tells only that the line could be typed. Whether the command worked is for the caller to check.
bool Enter(Walker& player, const std::string& line) {
  if (!player.Type(kLine, line)) return false;
  player.Press(Key::Enter);
  return true;
}

// Tries both ways in, the key and a command sent directly. Neither may open the console or change
// the clock, which must run at scale 1 beforehand.
bool HasNoDoors(Walker& player) {
  player.Press(Key::F1);
  QexUtil::ExcuteGM("$timescale 2");
  return !IsOpen() && Clock::Scale() == 1;
}

bool TypesCommands(Walker& player) {
  player.Press(Key::F1);
  bool isFast = player.Until(&IsOpen) && Enter(player, "$timescale 2") && Clock::Scale() == 2;
  // Set back before the result is looked at, so neither the rest of the walk nor a failure goes on
  // at double speed.
  Clock::SetScale(1);
  if (!isFast || !Enter(player, "gold 999") || !player.Read("done: gold 999")) return false;
  player.Press(Key::Up);  // the last command comes back
  player.Press(Key::Enter);
  return player.Read("done: gold 999") && Enter(player, "sing") && player.Read("unknown: sing");
}

// The player taps a command from the table, and a batch of them that makes him rich.
bool TapsCommands(Walker& player) {
  int32_t before = Fertiliser();
  // The first command runs by the button that leaves the console open, since the batch is tapped
  // in the same window. The batch then closes it, and exactly 500 more fertiliser must arrive.
  return player.Tap(Row(kCommands, 1)) && player.Tap("GMPanel/Panel/Buttons/m_btnExecuteNoClose") &&
         player.Tap(kBatches) && player.Until([&] { return !IsOpen() && Fertiliser() == before + 500; });
}

// Typing "300" keeps the goods whose id begins with it, 3001 among them. The first row shown must
// be the fertiliser, or its count wouldn't grow by 5.
bool TakesItems(Walker& player) {
  int32_t before = Fertiliser();
  return player.Tap(Row(kOthers, 2)) && player.Type("GMGoodsUI/bkg/m_inputField", "300") &&
         player.Tap("GMGoodsUI/bkg/m_btnSearch") &&
         player.Type("GMGoodsUI/bkg/m_scrollItems/Content/GMItemRow/m_inputField", "5") &&
         player.Tap("GMGoodsUI/bkg/m_scrollItems/Content/GMItemRow/m_btnGet") &&
         player.Until([&] { return Fertiliser() == before + 5; }) && player.Tap("GMGoodsUI/bkg/m_btnClose");
}

bool MovesTheClock(Walker& player) {
  int32_t now = TimeUtil::GetServerSeconds();
  player.Press(Key::F1);
  UIWindow* console = UISys::Mgr().GetUIWindowByType("GMPanel");
  // The console is needed as an object here, so its absence ends the step at once.
  if (!console) return false;
  // Scrolls the list so that the row tapped next is in view.
  console->FindChildComponent<ScrollView>("Panel/MoreLists/Other/Rows")->SetNormalizedPosition({0, 0.3f});
  // A day has 86400 seconds. Asking for more than 80000 proves the jump, which waiting during the
  // walk couldn't reach.
  return player.Tap(Row(kOthers, 6)) && player.Until([&] { return TimeUtil::GetServerSeconds() > now + 80000; });
}
}  // namespace

// A developer types commands, takes items and moves the server's clock. Players can do nothing of it.
bool Walk_gm_console(Walker& player) {
  Developer::IsOn = false;
  if (!HasNoDoors(player)) return false;
  // Turns developer mode off again on every way out, including the early returns below.
  struct Doors {
    Doors() { Developer::IsOn = true; }
    ~Doors() { Developer::IsOn = false; }
  } open;
  if (!TypesCommands(player)) return false;
  player.Say("The console runs commands here and on the server.");
  if (!TapsCommands(player)) return false;
  // The batch has closed the console, and the button for the item picker is in it.
  player.Press(Key::F1);
  if (!TakesItems(player) || !MovesTheClock(player)) return false;
  player.Say("Items were taken, and it is tomorrow.");
  // After another day on the server's clock, the tour has much to show.
  return player.Tap("GMPanel/Panel/m_btnClose") && player.Tap("MainTourUI/Case/m_btnClose");
}
