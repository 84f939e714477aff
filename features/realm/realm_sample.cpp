/*
 * Brings up the realm window's pages and the windows that open from them, each as a named sample.
 * Open jumps to a page and waits for JingJieUI; the samples for the smaller windows then tap on
 * from there.
 */
#include "features/realm/find_talent.h"
#include "game/jump/ui_jump_mgr.h"
#include "program/window_samples.h"

namespace {
bool Open(SamplePlayer& player, uint32_t page) {
  UIJumpHelper::JumpEquipPageFuncBtn(EquipBtnType::JingJie, page, 0);
  return player.Until([] { return Walker::IsOpen("JingJieUI"); });
}
const std::string kPage = "JingJieUI/m_rectContainer/Case/m_tfPageRoot/";
// These must equal Talent and Awake in JingJieUIPageType, since the number travels through the
// jump.
constexpr uint32_t kTalents = 3, kAwakening = 4;

const WindowSample kSamples[] = {
    {"JingJieUI/talents", [](SamplePlayer& player) { return Open(player, kTalents); }},
    {"JingJieUI/awakening", [](SamplePlayer& player) { return Open(player, kAwakening); }},
    {"TalentLevelUpTipsUI",
     [](SamplePlayer& player) {
       // The window can be open before the talent is found, so the search is repeated until it
       // succeeds, and only then is its result dereferenced.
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
