#include <functional>
#include <map>

#include "config/rows/divine_beast.h"
#include "features/role/beasts/beast_pages.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IShengWuUI.h"
#include "game/event/ITuJianUI.h"
#include "game/event/game_event.h"
#include "ui/beast_item/beast_quality.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/style/house.h"

void ShengWuScrollItem::Init(const Ref<ShengWuData>& beast, ScrollType type) {
  const bool isOwn = type == ScrollType::Main;
  m_item->InitItem(beast, type, true);
  m_item->SetRedPoint(isOwn && beast->HasRedPoint());
  m_textShengWuName->SetText(beast->ConfigData.BaseConfig->ItemName);
  m_item->BindClickAction(
      isOwn ? Delegate<void()>::Fn(this,
                                   [id = beast->ShengWuID] { GameEvent::Get<IShengWuUI>().ShowShengWuUpUI(id); })
            : nullptr);
}

void ShengWuScrollItemList::Init(const ShengWuDataMgr::Beasts& beasts, int32_t quality, ScrollType type) {
  ShowAll(m_cells, beasts, m_tfShengWuList, m_itemShengWu,
          [&](auto& item, auto& beast) { item.Init(beast, type); });
  m_textQualityTxt->SetText(ShengWuHelper::GetShengWuQualityName(quality));
  VqUIUitl::SetQexOutlineColor(m_textQualityTxt->GetNode(), ShengWuHelper::GetShengWuQualityOutlineColor(quality));
  UISpriteHelper::SetSprite(m_imgQualityBg, ShengWuHelper::GetShengWuQualityBgName(quality));
}

void ShengWuScroll::RegisterEvent() {
  using Actor = IActorLogicEvent_Event;
  RefreshOn<&ShengWuScroll::Refresh>(IShengWuUI_Event::OnUpdateShengWuData,
                                     ITuJianUI_Event::UpdateNotifyTuJianData, Actor::OnMainPlayerBagDataChange);
  RefreshOnMoney<&ShengWuScroll::Refresh>();
  RefreshSoon<&ShengWuScroll::Refresh>();
}

// The handbook hides some beasts until they are owned, and others for ever.
void ShengWuScroll::RefreshUI(const ShengWuDataMgr::Beasts& beasts, ScrollType type) {
  constexpr uint8_t kOnceOwned = 1, kNever = 2;
  std::map<int32_t, ShengWuDataMgr::Beasts, std::greater<>> byQuality;
  for (const auto& beast : beasts) {
    auto row = beast->ConfigData.BaseConfig;
    if (!row) continue;
    const bool isHidden = row->TuJianShow == kNever || (row->TuJianShow == kOnceOwned && !beast->IsActive);
    if (type == ScrollType::TuJian && isHidden) continue;
    byQuality[row->Quality].push_back(beast);
  }
  AdjustIconNum(m_qualities, static_cast<int32_t>(byQuality.size()), m_tfShengWuAllList, m_itemShengWuQualityList);
  size_t place = 0;
  for (const auto& [quality, group] : byQuality) m_qualities[place++]->Init(group, quality, type);
  m_goEmpty->SetActive(byQuality.empty());
}
