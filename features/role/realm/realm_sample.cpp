#include "features/role/realm/find_talent.h"
#include "features/role/realm/practice_pages.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/realm/dan_yao_data_mgr.h"
#include "program/window_samples.h"

namespace {
bool Open(SamplePlayer& player, uint32_t page) {
  UIJumpHelper::JumpEquipPageFuncBtn(EquipBtnType::JingJie, page, 0);
  return player.Until([] { return Walker::IsOpen("JingJieUI"); });
}
const std::string kPage = "JingJieUI/m_rectContainer/Case/m_tfPageRoot/";
constexpr uint32_t kPractice = 1, kPills = 2, kTalents = 3, kAwakening = 4;

bool Give(SamplePlayer& player) {
  for (const char* gift :
       {"addmoney 10 500", "addmoney 2 9000", "additem 3711 4", "additem 3712 20", "additem 3701 2"}) {
    QexUtil::ExcuteGM(gift);
  }
  return player.Until([] { return CurPlayer()->GetItemCountByItemId(3701) > 0; });
}

const WindowSample kSamples[] = {
    {"JingJieUI/practice",
     [](SamplePlayer& player) {
       if (!Give(player)) return false;
       QexUtil::ExcuteGM("practise 10");
       const auto& realm = JingJieSysData().JingJieData;
       return player.Until([&] { return realm.Level > 1 || realm.Exp > 0; }) && Open(player, kPractice);
     }},
    {"JingJieUI/pills",
     [](SamplePlayer& player) {
       if (!Give(player)) return false;
       for (const char* pills : {"eat 3711 3", "eat 3712 20"}) QexUtil::ExcuteGM(pills);
       return player.Until([] { return DanYaoDataMgr::Instance().GetDanYaoUseCnt(3712) > 0; }) &&
              Open(player, kPills);
     }},
    {"JingJieBreakSuccessUI",
     [](SamplePlayer& player) {
       JingJieBreakSuccessUI::Celebrate([](JingJieBreakSuccessUI& window) { window.Init(); });
       return player.Wait(2) && Walker::IsOpen("JingJieBreakSuccessUI");
     }},
    {"JingJieUI/talents", [](SamplePlayer& player) { return Open(player, kTalents); }},
    {"JingJieUI/awakening", [](SamplePlayer& player) { return Open(player, kAwakening); }},
    {"TalentLevelUpTipsUI",
     [](SamplePlayer& player) {
       return Open(player, kTalents) && player.Until([] { return FindTalent(5); }) && player.Tap(*FindTalent(5));
     }},
    {"TalentAttributeInfoUI",
     [](SamplePlayer& player) {
       return Open(player, kTalents) && player.Tap(kPage + "CharacterTalentUI/m_btnAttr");
     }},
    {"AwakeGobalAttrUI",
     [](SamplePlayer& player) {
       return Open(player, kAwakening) && player.Tap(kPage + "AttrAwakeUI/m_btnGobalAttr");
     }},
};
}  // namespace
