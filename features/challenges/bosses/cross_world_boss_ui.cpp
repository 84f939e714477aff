/*
 * Draws the window of the cross-world boss and the preview of the boss after him. Both read the
 * same notified data: the first shows its current chapter, the second its next one. The chapter
 * leads to a configuration row with names, colors, pictures and the model's ID, and the model
 * table gives the figure. The preview listens for new boss data and rebuilds its heavy parts only
 * when the next chapter has changed.
 */
#include "config/rows/challenge.h"
#include "config/rows/model.h"
#include "features/challenges/bosses/boss_windows.h"
#include "game/event/IWorldBossUI.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/model_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/game_play_notify.h"
#include "proto/rank.h"
#include "proto/shop.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/model/show_figure.h"
#include "ui/style/house.h"
#include "ui/window/countdown.h"
#include "ui/window/ui_sys.h"

namespace {
// What the shared boss window needs to know of this boss. The manager is given as a function, so
// its instance is fetched only when called and the constant can be built at compile time.
constexpr BossKind kCrossWorldBoss{[]() -> BossDataMgr& { return CrossWorldBossDataMgr::Instance(); },
                                   net::CSRankIDCommonList::RANKID_CROSS_WORLD_BOSS,
                                   net::ShopType::SHOP_TYPE_CROSS_WORLD_BOSS,
                                   ResDef::CurrencyType::CURRENCY_CROSS_WOLRD_BOSS_COIN, 21009049};

using BossLook = Ptr<const ResDef::CrossWorldBossConfig>;
// The result may be empty for a chapter without a row, so callers test it before use.
BossLook LookOf(int32_t chapterId) {
  return CrossWorldBossConfigMgr::Instance().GetCrossWorldBossCfg(static_cast<uint32_t>(chapterId));
}
void ColorTitle(Handle<Text> title, const std::string& outline, const std::string& top,
                const std::string& bottom) {
  VqUIUitl::SetQexOutlineColor(title->GetNode(), ReadColor(outline));
  VqUIUitl::SetGradientColor(title->GetNode(), ReadColor(top), ReadColor(bottom));
}
}  // namespace

CrossWorldBossUI::CrossWorldBossUI() : Bound(kCrossWorldBoss) {}

void CrossWorldBossUI::BindMemberProperty() {
  // The shared window binds its own members first; the two widgets here are added to that.
  BossWindow::BindMemberProperty();
  m_rankTopThreeWidget = CreateWidget<RankTopThreeInfoWidget>(m_itemTopThreeInfoWidget);
  m_attrLimitWidget = CreateWidget<ChapterLimitAttrRateWidget>(m_itemAttrWidget);
}

// Name, background and title colors need only the chapter of the boss manager, so they are drawn
// even when no notified data is there. The rest needs that data and is left out without it.
void CrossWorldBossUI::ShowBoss() {
  if (const BossLook look = LookOf(Boss().ChapterID())) {
    m_textBossName->SetText(look->BossName);
    UISpriteHelper::SetSprite(m_imgBossBg, look->MainUIImgBg);
    ColorTitle(m_textBossName, look->TitleOutlineColor, look->TitleGraidentTop, look->TitleGraidentBtm);
  }
  const Ref<net::CSNotifyCrossWorldBossData>& now = CrossWorldBossDataMgr::Instance().GetCurCrossWorldBossData();
  if (!now) return;
  m_attrLimitWidget->RefreshCurChapterAttrImpact(now->ChapterID, false);
  // The icon belongs to the preview button, so it is taken from the next boss and not from the
  // current one.
  if (const BossLook next = LookOf(now->NextChapterID))
    UISpriteHelper::SetSprite(m_imgBossIcon, next->PreviewBtnImgName);
  const BossLook look = LookOf(now->ChapterID);
  const auto model = look ? ModelConfigMgr::Instance().GetModelConfig(look->BossModelID) : nullptr;
  if (model) ShowFigure(model->ModelID, model->UIScale);
}

// The list passed in is not used: the widget gets the ID of the ranking instead.
void CrossWorldBossUI::ShowTopThree(const Ranking&) {
  m_rankTopThreeWidget->RefreshData(static_cast<int32_t>(kCrossWorldBoss.Ranking), true, true, true, true);
}

void CrossWorldBossUI::OnClickPreviewBtn() { UISys::Mgr().ShowWindowAsync<PreviewBossUI>(); }

// --- the next boss

void PreviewBossUI::BindMemberProperty() {
  m_attrLimitWidget = CreateWidget<ChapterLimitAttrRateWidget>(m_itemAttrWidget);
}
void PreviewBossUI::RegisterEvent() {
  AddUIEvent<&PreviewBossUI::Refresh>(IWorldBossUI_Event::OnPlayerWorldBossDataUpdate);
}
void PreviewBossUI::OnCreate() {
  m_textStaticTitle->SetText(G::R(21104004));
  Refresh();
}
// Once the next boss has come, the window shows the one after him.
void PreviewBossUI::Refresh() {
  const Ref<net::CSNotifyCrossWorldBossData>& now = CrossWorldBossDataMgr::Instance().GetCurCrossWorldBossData();
  if (!now) return;
  m_attrLimitWidget->RefreshCurChapterAttrImpact(now->NextChapterID, false);
  Countdown::Show(m_textTime, static_cast<uint32_t>(now->NextChapterTime), [](int32_t secondsLeft) {
    return G::R(21108028, TimeUtil::GetFormatTime(secondsLeft, FormatTimeType::DayHourMinSecType, " : "));
  });
  // The exchange stores the new chapter and returns the old one. If 12 was shown and 12 comes
  // again, nothing is rebuilt; if 13 comes, the boss is drawn anew.
  if (std::exchange(m_shown, now->NextChapterID) != now->NextChapterID) ShowBoss(now->NextChapterID);
}

void PreviewBossUI::ShowBoss(int32_t chapterId) {
  constexpr int32_t kOrder = 5;
  const BossLook look = LookOf(chapterId);
  if (!look) return;
  // The old effects must go before the list is overwritten, because it holds the handles needed to
  // destroy them.
  for (const Handle<UIEffectGo>& effect : m_effects) DestroyUIEffect(effect);
  m_effects = {CreateUIEffect(look->UpEffID, m_tfEffUp), CreateUIEffect(look->DownEffID, m_tfEffDown)};
  m_textTitle->SetText(look->BossName);
  UISpriteHelper::SetSprite(m_imgBg, look->PreviewImgBg);
  ColorTitle(m_textStaticTitle, look->PreviewTitleOutlineColor, look->PreviewTitleGraidentTop,
             look->PreviewTitleGraidentBtm);
  ColorTitle(m_textTitle, look->TitleOutlineColor, look->TitleGraidentTop, look->TitleGraidentBtm);
  // Only the height comes from the row; the horizontal place stays as it was.
  m_tfModel->GetRect()->Anchored.y = look->ModelAnchorPosY;
  const float scale = look->ModelLocalScale;
  m_tfModel->Scale = {scale, scale, scale};
  const auto model = ModelConfigMgr::Instance().GetModelConfig(look->BossModelID);
  if (model) ShowFigure(*this, m_bossActorModel, m_tfModel, Figure{.Model = model->ModelID, .Order = kOrder});
}
