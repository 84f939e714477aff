#include "ui/popup/fight_info.h"

#include <cmath>

#include "config/rows/equip.h"
#include "engine/motion/tween.h"
#include "game/player/current_player.h"
#include "game/text/text_config_mgr.h"
#include "ui/button/ui_button.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/open_window.h"

namespace {
constexpr uint32_t kStronger = 127;
constexpr int32_t kStrongerSound = 241;
constexpr int32_t kAllAttributes = 3;
}  // namespace

void CommonFightInfoWidget::OnCreate() {
  m_textAddFight->SetActive(false);
  m_textDownFight->SetActive(false);
  RefreshAttrButton();
}

void CommonFightInfoWidget::OnClickAttrShowBtn() { OpenWindow("AddAttrDetailMainUI", {kAllAttributes}); }
void CommonFightInfoWidget::OnClickHelpBtn() { OpenWindow("ZhuJueAttrDetailUI"); }

void CommonFightInfoWidget::ShowValue(const std::string& value) {
  m_textCurFight->SetText(value);
  RefreshAttrButton();
}

void CommonFightInfoWidget::UpdateFight(double fight, bool hasUnit) {
  auto whole = static_cast<uint64_t>(std::max(std::floor(fight), 0.0));
  ShowValue(hasUnit ? TextConfigMgr::Numdispose(whole) : Format("{0}", whole));
}

void CommonFightInfoWidget::RefreshPlayerFight(const Ref<PlayerData>& pd, bool isShowAllAttr) {
  if (!pd) return;
  m_isShowAllAttr = isShowAllAttr;
  ShowValue(TextConfigMgr::Numdispose(pd->FightVal));
}

// The button's picture has the quality of the weakest piece of equipment.
void CommonFightInfoWidget::RefreshAttrButton() {
  m_btnHelp->SetActive(m_isShowAllAttr);
  if (!m_btnAttrShow->GetNode()->ActiveSelf()) return;
  auto suit = CurPlayer() ? CurPlayer()->GetMyEquipQualitySuitConfig() : nullptr;
  UISpriteHelper::SetSprite(m_btnAttrShow->GetNode()->Get<Image>(), suit ? suit->Icon : "js_icon_zbpz_01");
  m_textAttrShow->SetText(suit ? Format("{0}", suit->Level) : "1");
}

void CommonFightInfoWidget::ShowDifference(uint64_t oldFight, uint64_t newFight) {
  bool isLess = newFight < oldFight;
  m_textAddFight->SetActive(!isLess);
  m_textDownFight->SetActive(isLess);
  (isLess ? m_textDownFight : m_textAddFight)
      ->SetText(isLess ? Format("-{0}", oldFight - newFight) : Format("+{0}", newFight - oldFight));
}

void CommonFightInfoWidget::ShowChangeFightTween(uint64_t oldFight, uint64_t newFight, float selfDestoryTime) {
  constexpr float kCounting = 1;
  EndTimer(m_gameTimer);
  Tween::Cancel(m_tweenValId);
  m_newFight = newFight;
  SetAttrShowActive(false);
  ShowValue(Format("{0}", oldFight));
  ShowDifference(oldFight, newFight);
  if (selfDestoryTime > 0) {
    m_gameTimer = AfterReal<&CommonFightInfoWidget::CloseOwner>("FightChangeUI", selfDestoryTime);
  }
  auto count = Delegate<void(float)>::Fn(this, [this, oldFight, newFight](float part) {
    double way = static_cast<double>(newFight) - static_cast<double>(oldFight);
    UpdateFight(static_cast<double>(oldFight) + way * part, false);
  });
  m_tweenValId = Tween::Value(m_go.Get(), 0, 1, kCounting, count)
                     .Unscaled()
                     .Done(Delegate<void()>::Of<&CommonFightInfoWidget::EndChange>(this))
                     .Start();
}

void CommonFightInfoWidget::EndChange() {
  ShowValue(Format("{0}", m_newFight));  // the counting may have stopped a little before
  m_textAddFight->SetActive(false);
  m_textDownFight->SetActive(false);
  Tween::Scale(m_goScaleNode.Get(), {1.2f, 1.2f, 1.2f}, 0.1f).PingPong(1).Unscaled().Start();
}

void CommonFightInfoWidget::CloseOwner() {
  if (Handle<UIWindow> owner = OwnerWindow()) owner->Close();
}

void FightChangeUI::OnCreate() {
  SetFit(m_go, true);
  CreateUIEffect(kStronger, m_tfEffNode);
  UIButton::PlaySound(kStrongerSound);
}

void FightChangeUI::Init(uint64_t oldFight, uint64_t newFight, float selfDestoryTime) {
  if (!m_commonFightWidget) m_commonFightWidget = CreateWidget<CommonFightInfoWidget>(m_itemFightInfoWidget);
  m_commonFightWidget->ShowChangeFightTween(oldFight, newFight, selfDestoryTime);
}
