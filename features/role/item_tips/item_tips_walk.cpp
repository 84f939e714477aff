/*
 * Walks a player through the tips of items and checks what using, opening and breaking down does
 * to the bag. Walk_item_tips joins four steps with &&, so the first one that fails ends the walk
 * and the rest don't run. SeesTips works on letters and never takes their items, while the other
 * three get their items through Holds, which adds them by a GM command and opens the tip as a tap
 * in the bag would. The steps compare exact counts at the end, so the bag must hold none of the
 * three kinds of item beforehand.
 */
#include "client/walk/walker.h"
#include "config/rows/reward.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "ui/item/booty_helper.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr uint32_t kMoneyBag = 3910, kChestToChooseFrom = 3909, kOldBook = 3911;

uint32_t Owned(uint32_t item) { return CurPlayer()->GetItemCountByItemId(item); }

// Items lists the ids separated by spaces, and Tips names the windows in the same order, so both
// must have the same length.
struct Letter {
  std::string Title, Items;
  std::vector<const char*> Tips;  // the tip for each item of the letter
};

// True means that the content window is open, which Icons needs, since it uses the window without
// a check.
bool Open(Walker& player, const std::string& letter) {
  return player.TapText("MailUI", letter) && player.Until([] { return Walker::IsOpen("MailContentUI"); });
}
const std::vector<Node*>& Icons() {  // the first child is the template
  return UISys::Mgr().GetUIWindowByType("MailContentUI")->m_go->FindBelow("m_tfRewardRoot")->Children();
}

// The player gets letters with one item of each kind: every icon opens a tip of its own, and one of them leads
// away.
bool SeesTips(Walker& player) {
  const Letter kLetters[] = {
      {"收成", "3001 3908 3909 3905", {"ItemTipsUI", "UseGoodsUI", "UseGoodsUI", "PlantItemTipsUI"}},
      {"装饰", "3907 3902 3903 3904", {"PlantItemTipsUI", "StyleTipsUI", "StyleTipsUI", "StyleTipsUI"}},
      {"衣柜",
       "3111 3116 3401 3010",
       {"FashionItemTipsUI", "BgFashionItemTipsUI", "FashionItemTipsUI", "UseGoodsUI"}}};
  // All letters are sent before the mail window opens, and each is found later by its title.
  for (const Letter& letter : kLetters) QexUtil::ExcuteGM("letter " + letter.Title + " " + letter.Items);
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_MAIL)) return false;
  for (const Letter& letter : kLetters) {
    if (!Open(player, letter.Title)) return false;
    for (size_t i = 0; i < letter.Tips.size(); ++i) {
      // Item i sits at child i + 1 because of the template. In the first letter i = 1 taps child
      // 2, item 3908, and expects UseGoodsUI. The tap beside the tip comes before the next icon,
      // so one tip is dealt with at a time.
      if (!player.Tap(*Icons()[i + 1]) || !player.TapBeside(letter.Tips[i])) return false;
    }
    if (!player.TapBeside("MailContentUI")) return false;
    player.Say("All things in the letter '{0}' have told what they are.", letter.Title);
  }
  // The first icon of the first letter is item 3001, whose plain tip has a way to follow.
  // Following it must close both the tip and the mail window behind it.
  if (!Open(player, kLetters[0].Title) || !player.Tap(*Icons()[1])) return false;
  if (!player.TapText("ItemTipsUI", "前往")) return false;
  return player.Until([] { return !Walker::IsOpen("ItemTipsUI") && !Walker::IsOpen("MailUI"); });
}

bool Holds(Walker& player, uint32_t item, int32_t count) {
  QexUtil::ExcuteGM(Format("additem {0} {1}", item, count));
  // Waits for the item to arrive, since the stack is taken by index 0 right after and an empty
  // list would have no such element. It waits for a first piece, not for the full count.
  if (!player.Until([=] { return Owned(item) > 0; })) return false;
  BootyHelper::CommonClickFunc(CurPlayer()->EquipData->GetBagItemByItemID(item)[0],
                               ResDef::BootyItemType::BOOTY_ITEM_TYPE_GOODS, 0, true, false);
  return true;
}

// Typing 5 out of 9 must leave 9 - 5 = 4, which shows that the typed number is used and not the
// whole stack.
bool UsesFiveOfNine(Walker& player) {
  const std::string window = "UseGoodsUI/m_rectBg/";
  if (!Holds(player, kMoneyBag, 9) || !player.Type(window + "m_goUseNum/Value", "5")) return false;
  if (!player.Tap(window + "m_btnUse") || !player.TapBeside("GetRewardUI")) return false;
  player.Say("Four bags of money are left.");
  return Owned(kMoneyBag) == 4;
}
// The player takes two of the first reward and one of the second.
bool ChoosesThree(Walker& player) {
  if (!Holds(player, kChestToChooseFrom, 3) || !player.Tap("UseGoodsUI/m_rectBg/m_btnUse")) return false;
  if (!player.Until([] { return Walker::IsOpen("BoxCustomUseUI"); })) return false;
  const auto& children =
      UISys::Mgr().GetUIWindowByType("BoxCustomUseUI")->m_go->FindBelow("m_tfContent")->Children();
  // Item 3001 may be in the bag already, so the gain is measured against this count. Two choices
  // of the first reward must add 400, that is 200 for each chest.
  const uint32_t before = Owned(3001);
  // With three chests Most takes all 3 for the first reward and Less gives one back. More then
  // puts the free one on the second reward, so 2 + 1 uses up all the chests.
  if (!player.Tap(*children[1]->FindBelow("Most")) || !player.Tap(*children[1]->FindBelow("Less"))) return false;
  if (!player.Tap(*children[2]->FindBelow("More"))) return false;
  if (!player.Tap("BoxCustomUseUI/Case/m_btnConfirm") || !player.TapBeside("GetRewardUI")) return false;
  player.Say("{0} pieces of the first reward were in three chests.", Owned(3001) - before);
  return Owned(3001) == before + 400 && Owned(kChestToChooseFrom) == 0;
}
// The question is confirmed without touching a number, and both books must be gone afterwards.
bool BreaksDown(Walker& player) {
  if (!Holds(player, kOldBook, 2) || !player.Tap("ItemTipsUI/m_rectBg/m_goBtnGroup/m_btnBreakDown")) return false;
  if (!player.Tap("ItemDecomposeConfirmUI/BG/m_btnConfirm") || !player.TapBeside("GetRewardUI")) return false;
  player.Say("Two old books have become gold.");
  return Owned(kOldBook) == 0;
}
}  // namespace

bool Walk_item_tips(Walker& player) {
  return SeesTips(player) && UsesFiveOfNine(player) && ChoosesThree(player) && BreaksDown(player);
}
