/*
 * Shows a gem with its buttons and, next to it, the five places of the piece of gear that it is
 * for. Refresh fills both parts from the player's data and runs again when the bag or the set gems
 * change. The choice of a place to replace is carried by the GemChangeMask event: the panel shows
 * its shade and GemTipXqPage lets its rows be tapped, until a choice, a tap on the shade or the
 * hiding of the panel ends it. Closing also goes through an event, ShowGemTips without a gem.
 */
#include "features/role/gems/gem_panel.h"

#include "config/rows/goods.h"
#include "features/role/gems/gem_roll.h"
#include "features/role/gems/stone_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IEquipUI.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/equip_net_mgr.h"
#include "game/player/items/item_info.h"
#include "game/tables/item_config_mgr.h"
#include "proto/item.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/window_classes.h"

// --- the five places

void GemEquipInfoItem::Init(int32_t itemId, int32_t orderId, int32_t viewed) {
  auto gem = ItemTables().GetGemBaseConfig(itemId);
  // Set before the early return, so that an empty row knows its order, too.
  OrderId = orderId;
  // Marks the place whose gem has the type of the viewed one, the gem that a better one would
  // replace.
  UISpriteHelper::SetSprite(m_imgBg, gem && gem->GemType == viewed ? "role_img_bkth" : "role_frame_1");
  m_goNoEmpty->SetActive(gem != nullptr);
  m_textEmpty->SetActive(gem == nullptr);
  if (!gem) return;
  m_textDes->SetText(ItemTables().GetGemBaseConfigDesc(static_cast<uint32_t>(itemId)));
  UISpriteHelper::SetSprite(m_imgIcon, gem->Icon);
  UISpriteHelper::SetSprite(m_imgQuality, UICommonCfg::GetItemQualityImgName(gem->Quality));
  UISpriteHelper::SetSprite(m_imgKuang, UICommonCfg::GetPlantQualityFrameImgName(gem->Quality, false));
}

void GemTipXqPage::RegisterEvent() { AddUIEvent<&GemTipXqPage::OnMask>(IEquipUI_Event::GemChangeMask); }

void GemTipXqPage::Init(int32_t type, int32_t itemId) {
  m_type = type;
  m_itemId = itemId;
  const EquipData& mine = *CurPlayer()->EquipData;
  const auto set = mine.GetEquipGemByEquip(mine.CurSelectPage(), type);
  int32_t viewed = ItemTables().GetGemBaseConfigSkillType(itemId);
  // There must be a row for each order before the loop indexes them.
  AdjustIconNum(m_rows, kGemOrders, m_tfGemRoot, m_itemGemXq);
  for (int32_t order = 1; order <= kGemOrders; ++order) {
    // Orders start at 1 and rows at 0: order 5 is m_rows[4].
    GemEquipInfoItem& row = *m_rows[static_cast<size_t>(order - 1)];
    auto gem = set.Get(order);
    row.Init(gem ? static_cast<int32_t>(gem->ItemID) : 0, order, viewed);
    row.BindClickEvent<&GemTipXqPage::OnClickOrder>(this);
  }
}

void GemTipXqPage::OnClickOrder(Handle<GemEquipInfoItem> row) {
  // Outside a choice the rows only show what is set.
  if (!m_isChoose) return;
  // Ends the choice before the request goes out, so the shade doesn't outlast it.
  GameEvent::Get<IEquipUI>().GemChangeMask(false);
  EquipNetMgr::Instance().GemInlayReq(m_itemId, CurPlayer()->EquipData->CurSelectPage(), m_type, row->OrderId);
  GameEvent::Get<IEquipUI>().ShowGemTips(nullptr, false);
}

// --- the panel

void GemTipsUI::BindMemberProperty() {
  m_gemEquipInfoPage = CreateWidget<GemEquipInfoPage>(m_itemInfo);
  m_gemTipXqPage = CreateWidget<GemTipXqPage>(m_itemPlaces);
}
void GemTipsUI::RegisterEvent() {
  RefreshOn<&GemTipsUI::Refresh>(IActorLogicEvent_Event::OnMainPlayerBagDataChange,
                                 IEquipUI_Event::NotifyEquipGemInlayData);
  // A gem that has been set closes the panel instead of refreshing it.
  AddUIEvent<&GemTipsUI::OnClickCloseBtn>(IEquipUI_Event::GemInlay);
  AddUIEvent<&GemTipsUI::OnMask>(IEquipUI_Event::GemChangeMask);
}
// The choice of a place ends with the panel, so the shade around it goes, too.
void GemTipsUI::OnHidden() { GameEvent::Get<IEquipUI>().GemChangeMask(false); }

void GemTipsUI::Init(const Ref<ItemInfo>& info) {
  // Refresh reads m_gem without a check, so it has to be set first.
  m_gem = info;
  Show(true);
  Refresh();
}
void GemTipsUI::Refresh() {
  if (!CurPlayer()) return;
  // The gem is looked up by the id of the single piece. Once the player no longer has it, as after
  // its last copy is gone, there is nothing left to show and the panel closes.
  if (!CurPlayer()->EquipData->GetItemDataByGID(m_gem->ItemGID(), false)) return OnClickCloseBtn();
  auto gem = m_gem->GetGemBaseConfig();
  m_gemEquipInfoPage->Init(m_gem, false);
  m_gemTipXqPage->Init(gem ? gem->BindPart : 0, static_cast<int32_t>(m_gem->ItemID()));
}

// Doesn't hide the panel itself: the listener to the event does, and OnHidden then ends an open
// choice.
void GemTipsUI::OnClickCloseBtn() { GameEvent::Get<IEquipUI>().ShowGemTips(nullptr, false); }
// A tap on the shade gives up the choice, while the panel stays open.
void GemTipsUI::OnClickReplaceMaskBtn() { GameEvent::Get<IEquipUI>().GemChangeMask(false); }

// GemTipsUI isn't in the list because it is a widget inside another window, not a window.
void InGame_gems() {
  RegisterWindows<EquipSelectSettingGemUI, GemOneClickComUI, GemTipsOutsideBag, GemSkillLinkDesUI,
                  BaoshiXiLianUI>();
}
