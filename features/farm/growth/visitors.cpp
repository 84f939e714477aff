// Visitors who come by and offer a choice, and the present for a new farm.
#include "config/rows/effect.h"
#include "config/rows/home_decoration.h"
#include "config/rows/home_farm.h"
#include "core/service/upcalls.h"
#include "features/farm/growth/farm_windows.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "ui/farm/farm_figure.h"
#include "ui/farm/home_red_point_item.h"
#include "ui/item/reward_list.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/ui_spine_widget.h"

void HomeRandomEventUI::BindMemberProperty() { m_mark = CreateWidget<HomeRedPointItem>(m_itemMark); }
void HomeRandomEventUI::RegisterEvent() {
  AddUIEvent<&HomeRandomEventUI::OnFarm>(IHomeUI_Event::OnHomeFarmDataChange);
}
// The visitor leaves with the player's answer, also when the server's is late.
void HomeRandomEventUI::OnFarm() {
  if (!HomeData().CurHasRandomEventList().Contains(m_visitor)) Close();
}

// The answers that a visitor offers: texts with a reward, numbered as they are shown.
static std::vector<std::string> AnswersTo(const ResDef::HomeRandEventConfig& visitor) {
  std::vector<std::string> answers;
  const int32_t* reward = visitor.SelectBootyID.begin();
  for (const std::string& answer : visitor.SelectDesc) {
    if (*reward++ > 0 && !answer.empty()) answers.push_back(answer);
  }
  return answers;
}

void HomeRandomEventUI::Refresh(Ptr<const ResDef::HomeRandEventConfig> visitor) {
  if (!visitor) return;
  m_visitor = visitor->EventID;
  m_textTitle->SetText(visitor->EventTitle);
  m_textContent->SetText(visitor->EventDesc);
  ShowAll(m_options, AnswersTo(*visitor), m_tfOptionNode, m_itemOption,
          [&](HomeRandomEventOptionItem& option, auto& answer, int32_t place) {
            option.m_textOption->SetText(answer);
            option.BindClickEvent(HomeRandomEventOptionItem::Click::Fn(
                this, [this, place](auto) { HomeNetMgr::Instance().HomeRandomEventReq(m_visitor, place + 1); }));
          });

  if (const auto player = CreateWidgetByResPath<UISpineWidget>(OwnFarmFigure(), m_tfPlayerModel)) {
    player->SetSpineAnimation("idle", true);
  }
  const auto look = HomeTables().GetDecorationConfig(visitor->DecorationID);
  if (!look) return;
  m_mark->SetHomeRedPointType(look->Func.ArrFuncParam[2]);
  const float scale = look->ModelScale != 0 ? look->ModelScale : 1;
  m_imgEventItem->SetActive(look->ModelPath.empty());
  m_imgEventItem->GetNode()->Scale = {scale, scale, 1};
  if (look->ModelPath.empty()) return UISpriteHelper::SetSprite(m_imgEventItem, look->ImageRes);
  const auto figure = CreateWidgetByResPath<UISpineWidget>(look->ModelPath, m_tfEventItemModel);
  if (!figure) return;
  figure->ChangeSpineScale(scale);
  figure->SetSpineAnimation("idle", true);
}

// --- the first present. The player gets it however the window closes.

void HomeGiftUI::RegisterEvent() { AddUIEvent<&HomeGiftUI::OnTaken>(IHomeUI_Event::CloseInitGift); }
void HomeGiftUI::OnCreate() {
  constexpr int32_t kSound = 1013;
  if (!HomeData().HasInitGift()) return;
  const auto& gift = HomeData().InitGift();
  for (uint32_t effect : {355u, 356u}) CreateUIEffect(effect, m_tfTopLayer);
  ShowRewards(*this, m_rewards, *gift, m_tfAwardNode, m_itemAward, {.MovingFrame = true});
  Upcall<IUiUpcalls>().PlaySound(kSound);
}
void HomeGiftUI::OnUpdate() { HomeData().HasInitGift() ? UIWindow::OnUpdate() : Close(); }
void HomeGiftUI::Take() {
  Close();
  HomeNetMgr::Instance().HomeInitGiftReq();
}
void HomeGiftUI::OnDestroy() { GameEvent::Get<IHomeUI>().OnHomePageShow(); }
