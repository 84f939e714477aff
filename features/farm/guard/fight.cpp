#include "engine/effects/clips.h"
#include "features/farm/guard/guard_windows.h"
#include "features/farm/guard/warning.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "proto/farm_visit.h"
#include "ui/farm/farm_figure.h"
#include "ui/model/ui_spine_widget.h"

// --- the warning

void HomePageTopWarningTip::ShowTip(HomePageTopWarningTipType tipType) {
  using enum HomePageTopWarningTipType;
  constexpr uint32_t kGlow = 666;
  constexpr float kSeconds = 3;
  EndTimer(m_hideTimer);
  Show(tipType != None);
  if (tipType == None) return;
  m_goSafeTip->SetActive(tipType == Safe);
  m_goDangerousTip->SetActive(tipType == Dangerous);
  m_goAttackTip->SetActive(tipType == Catched);
  m_tfGlow->SetActive(tipType != Safe);
  if (tipType != Safe && !m_glow) m_glow = CreateUIEffect(kGlow, m_tfGlow);
  m_hideTimer = After<&HomePageTopWarningTip::Hide>("HomePageTopWarningTipAutoHideTimer", kSeconds);
}

// --- the fight

void HomePKUI::BindMemberProperty() {
  constexpr uint32_t kScene = 668, kBetween = 675;
  CreateUIEffect(kScene, m_tfEffBg);
  CreateUIEffect(kBetween, m_tfPKEff3);
}

void HomePKUI::OnCreate() {
  const auto thief = CreateWidgetByResPath<UISpineWidget>(ThiefFigure(), m_tfRole);
  if (thief) {
    thief->SetSpineAnimation("idle", true);
    thief->ChangeSpineMirror(true);
  }
  const auto dog = CreateWidgetByResPath<UISpineWidget>(kGuardDogFigure, m_tfPet);
  if (dog) dog->SetSpineAnimation("idle", true);
}

// They fight for a moment before anybody wins.
void HomePKUI::InitUI(const net::CSFarmStealVegetableRes& res) {
  constexpr float kFight = 1.5f;
  m_isLost = res.IsStealFail == 1;
  m_btnClose->SetActive(false);
  EndTimer(m_playTimer);  // of a theft that was answered just before
  m_playTimer = After<&HomePKUI::ShowOutcome>("HomePKUI", kFight);
}

void HomePKUI::ShowOutcome() {
  constexpr uint32_t kHeWins = 669, kSheWins = 670, kHeLoses = 671, kSheLoses = 672, kWon = 673, kLost = 674;
  constexpr std::string_view kWinning = "ui_ZYtoucai_PKUI_in_shengli_anim",
                             kLosing = "ui_ZYtoucai_PKUI_in_shibai_anim";
  constexpr float kUntilClose = 1;
  const bool isMan = CurPlayer() && CurPlayer()->BodyType == RoleBodyType::ROLE_BODY_MALE;
  if (m_isLost) {
    CreateUIEffect(kLost, m_tfPKEff2);
    CreateUIEffect(isMan ? kHeLoses : kSheLoses, m_tfPKDajiaShibai);
  } else {
    CreateUIEffect(kWon, m_tfPKEff);
    CreateUIEffect(isMan ? kHeWins : kSheWins, m_tfPKDajiaShengli);
  }
  m_goPKSuccessNode->SetActive(!m_isLost);
  m_goPKFailNode->SetActive(m_isLost);
  for (const auto& fighter : {m_tfRole, m_tfPet}) fighter->Get<Clips>()->Play(m_isLost ? kLosing : kWinning);
  m_playTimer = After<&HomePKUI::ShowCloseButton>("HomePKUI", kUntilClose);
}

void HomePKUI::OnDestroy() { GameEvent::Get<IHomeUI>().OnHomePKUIClose(); }
