#include "ui/social/main_give_like_tips_ui.h"

#include <algorithm>

#include "game/text/text_config_mgr.h"
#include "ui/style/house.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

void MainGiveLikeTipsUI::BindMemberProperty() {
  constexpr uint32_t kPetals = 198;
  constexpr uint32_t kEntrance = 357;
  CreateUIEffect(kPetals, m_tfOtherEff);
  CreateUIEffect(kPetals, m_tfIcon);
  CreateUIEffect(kEntrance, m_tfRuChangEff);
}

void MainGiveLikeTipsUI::Init(std::string_view likeCount, std::string_view roleName) {
  InitTips(G::R(21005001, Colored("f8e762"_rgb, roleName), Colored("f8e762"_rgb, likeCount)));
}
void MainGiveLikeTipsUI::InitTips(std::string_view content) {
  ShowTip(m_goSelfTips, m_textSelfTips, std::string(content));
}

void MainGiveLikeTipsUI::InitPersonSettingTips(std::string_view likeCount) {
  InitPersonSettingTips(G::R(21005003), likeCount);
}
void MainGiveLikeTipsUI::InitPersonSettingTips(std::string_view formatText, std::string_view likeCount) {
  ShowTip(m_goPersonSettingTips, m_textPersonSettingTips, Format(formatText, Colored("f4f195"_rgb, likeCount)));
}

void MainGiveLikeTipsUI::Init(std::string_view roleName) {
  if (UISys::Mgr().GetUIWindowByType("BattleResultUI")) {
    const Color red = Readable(*m_textOtherTips, "d92115"_rgb, House::Missing);
    return ShowTip(m_goOtherTips, m_textOtherTips, G::R(21005004, Colored(red, roleName)));
  }
  m_textName->SetText(roleName);
  ShowTip(m_rectTips, m_textTips, G::R(21005002));
}

void MainGiveLikeTipsUI::SetTipsNodeY(float y) {
  Vec3 place = m_tfTipsNode->Position();
  m_tfTipsNode->SetPosition({place.x, y, place.z});
}

// A new text in a tip that is shown already doesn't make it stay longer.
void MainGiveLikeTipsUI::ShowTip(Handle<Node> tip, Handle<Text> text, const std::string& content) {
  constexpr float kSeconds = 1.5f;
  text->SetText(content);
  if (tip->ActiveSelf()) return;
  tip->SetActive(true);
  m_tips.push_back({tip, AfterReal("MainGiveLikeTipsUI", kSeconds, [this, tip] { HideTip(tip); })});
}

void MainGiveLikeTipsUI::HideTip(Handle<Node> tip) {
  tip->SetActive(false);
  std::erase_if(m_tips, [&](const Tip& each) { return each.Shown == tip; });
  if (m_tips.empty()) Close();
}

void InGame_social() { RegisterWindows<MainGiveLikeTipsUI>(); }
