#include "client/audio/audio_sys.h"
#include "engine/ui/canvas.h"
#include "features/events/celebrations/windows.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/festival/holiday_act_net_mgr.h"
#include "game/red_point/red_points.h"
#include "game/tables/common_effect_id.h"
#include "game/text/tips.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/style/house.h"
#include "ui/tabs/time_left.h"

namespace {
constexpr int32_t kMusic = 8;

void Paint(Color& color, std::string_view text) { color = ReadColor(text, color); }
void Put(Node& node, Vec2 place, float turn) {
  node.GetRect()->Anchored = place;
  node.Rotation = turn > 0 ? Quat::FromEuler({0, 0, turn}) : Quat();
}
}  // namespace

// --- an entry

void CelebrationMainUIItem::OnCreate() { CreateUIEffect(Eff_CELEBRATION_UI_ICON, m_tfEffNode); }
void CelebrationMainUIItem::Show(const CelebrationEntry& entry, const Celebration& celebration) {
  m_entry = entry;
  m_celebration = &celebration;
  m_go->GetRect()->Anchored = entry.Place;

  m_textName->SetText(entry.Name);
  Paint(m_textName->Tint, entry.NameColor);
  Paint(m_textName->OutlineColor, entry.NameOutline);
  if (entry.NameSize > 0) m_textName->Size = entry.NameSize;
  Put(*m_textName->GetNode(), entry.NamePlace, entry.NameTurn);

  UISpriteHelper::SetSprite(m_imgItemBG, entry.Stand, true);
  m_imgItemBG->GetNode()->Rotation = entry.StandTurn > 0 ? Quat::FromEuler({0, 0, entry.StandTurn}) : Quat();
  m_imgIcon->SetActive(!entry.Icon.empty());
  UISpriteHelper::SetSprite(m_imgIcon, entry.Icon, true);
  Put(*m_imgIcon->GetNode(), entry.IconPlace, entry.IconTurn);
  ShowRedPoint(m_tfRedNode, entry.RedPoint);
}

// --- the scene

void CelebrationScene::RegisterEvent() {
  AddUIEvent<&CelebrationScene::Refresh>(ICommUI_Event::OnActivityOpenChg);
  AddUIEvent<&CelebrationScene::OnChange>(*m_celebration.Changed);
}
void CelebrationScene::OnCreate() {
  SetFit(m_rectContainer, true, 0, true);
  OnChange();
  constexpr float kFirst = 0.1f, kNext = 0.05f, kLasts = 0.25f, kFrom = 0.6f;
  for (size_t i = 0; i < m_entries.size(); ++i) {
    m_comesIn.FadeAndScaleAnimation(m_entries[i]->m_tfContent, kFirst + kNext * static_cast<float>(i), kLasts,
                                    kFrom, 1);
  }
}
// The activity of charges may have opened since the window did, so its state is asked for again: once, however
// much changes at the same time.
void CelebrationMainUI::Refresh() {
  RefreshSoon<&CelebrationMainUI::AskForCharges>();
  CelebrationScene::Refresh();
}
void CelebrationMainUI::AskForCharges() { HolidayActNetMgr::Instance().AskForRmbCharges(); }
void CelebrationScene::OnVisible() {
  AudioMgr& sounds = AudioSys::GameMgr();
  if (!sounds.CurBgmIsPlaying(kMusic)) sounds.PlayBmg(kMusic);
}
void CelebrationScene::OnDestroy() { GameEvent::Get<ICommUI>().OnRefreshMainUIBgmAudio(); }

// While the server hasn't told a whole new look, the scene stays as it is.
void CelebrationScene::OnChange() {
  if (m_celebration.Theme()) Refresh();
}
void CelebrationScene::Refresh() {
  const auto theme = m_celebration.Theme();
  if (!theme) {
    ShowTip(kNothingOn);
    return Close();
  }
  ShowTitle(*theme);
  ShowTime(*theme);
  m_btnRule->SetActive(theme->Rules != 0);
  if (std::exchange(m_effectId, theme->Effect) != theme->Effect) {
    DestroyUIEffect(m_effect);
    m_effect = theme->Effect != 0 ? CreateUIEffect(theme->Effect, m_tfEffMain) : nullptr;
  }
  const List<CelebrationEntry> entries = m_celebration.Entries();
  ShowAll(m_entries, entries, m_tfInletParent, m_itemMainUI,
          [&](auto& item, auto& entry) { item.Show(entry, m_celebration); });
}

void CelebrationScene::ShowTitle(const CelebrationTheme& theme) {
  UISpriteHelper::SetSprite(m_imgTopBg, theme.Background);
  m_textTitle->SetText(theme.Name);
  Paint(m_textTitle->Tint, theme.Color);
  if (!theme.Top.empty()) {
    VqUIUitl::SetGradientColor(m_textTitle->GetNode(), ReadColor(theme.Top), ReadColor(theme.Bottom));
  }
  Paint(m_textTitle->OutlineColor, theme.Outline);
  Paint(m_textTitle->Shadow, theme.Shadow);
}
void CelebrationScene::ShowTime(const CelebrationTheme& theme) {
  UISpriteHelper::SetSprite(m_imgTimeBG, theme.TimeBox);
  Paint(m_textTimeLeft->Tint, theme.TimeColor);
  const bool isOpen =
      theme.EndsWith && static_cast<bool>(ActivityDataMgr::Instance().GetActivityEntry(*theme.EndsWith));
  m_imgTimeBG->SetActive(!theme.EndsWith || isOpen);
  ShowTimeLeft(m_textTimeLeft, theme.EndsWith.value_or(ResDef::ActivityType{}), texts::kTimeLeft,
               texts::kActivityIsOver);
  if (!isOpen) m_textTimeLeft->SetText(G::R(texts::kActivityIsOver));
}

void CelebrationScene::OnClickRuleBtn() {
  if (const auto theme = m_celebration.Theme()) GameEvent::Get<ICommUI>().ShowCommRuleUI(G::R(theme->Rules));
}
