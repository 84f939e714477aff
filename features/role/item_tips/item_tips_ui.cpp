// The tip of a plain item.
#include "config/rows/divine_beast.h"
#include "config/rows/goods.h"
#include "features/role/item_tips/item_tips.h"
#include "game/data/activity_data_mgr.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/player/items/item_helper.h"
#include "game/player/items/item_info.h"
#include "game/spells/ao_shu_data_mgr.h"
#include "game/tables/goods_func_type.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/sheng_wu_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/video_button/video_btn_item.h"
#include "ui/window/ui_sys.h"

using ResDef::BootyItemType;

void ItemTipsUI::BindMemberProperty() {
  m_frame = CreateWidget<TipFrame>(m_itemFrame);
  m_iconItem = CreateWidgetByType<RewardItem>(m_tfItemNode);
  m_videoBtn = CreateWidget<VideoBtnItem>(m_itemVideoBtnItem);
  m_ways = CreateWidget<ItemWays>(m_itemWays);
  m_grant = CreateWidget<GmGrant>(m_itemGrant, false);
}

// Fills the window from the asked item: the texts first, then the icon, frame, video, buttons and
// ways to get more. The same Info pointer a second time returns at once, so the bag flags and the
// stack of the first ask stay in m_ask.
void ItemTipsUI::ShowItem(const ItemTipAsk& ask) {
  // A tap on the tip's own picture asks for the same once more, but without what can be done with it.
  if (ask.Info == m_ask.Info) return;
  // Stored before the helpers run, because ShowIcon and ShowButtons read m_ask instead of taking
  // parameters.
  m_ask = ask;
  const BootyBaseShowData& shown = *ask.Info;
  const bool isBeast = shown.type == BootyItemType::BOOTY_ITEM_TYPE_SHENGWU;
  // The ids of BOOTY_ITEM_TYPE_SHENGWU belong to another table, so no goods row is looked up for
  // them. The pointer stays null then, and also for an id without a row, so later uses have to
  // check it.
  m_goodsCfg = isBeast ? nullptr : ItemTables().GetGoodsConfig(static_cast<uint32_t>(shown.ItemId));
  m_textName->SetText(shown.ItemName);
  m_textDesc->SetText(shown.Des);
  TipFrame::SetOutlines(shown.Quality, {m_textName, m_textQuaDesc, m_textTypeDesc});
  ShowIcon();
  // Gold has the colour of the blue quality, whatever its row says.
  const int32_t quality = shown.type == BootyItemType::BOOTY_ITEM_TYPE_GOLD ? COLOR_LAN : shown.Quality;
  m_textQuaDesc->SetText(G::R(20210018, UICommonCfg::GetQualityName(quality)));
  m_textTypeDesc->SetText(m_goodsCfg && m_goodsCfg->UseLevel > 0 ? G::R(20210019, m_goodsCfg->UseLevel) : "");
  const int32_t frame = m_goodsCfg ? m_goodsCfg->Quality : quality;
  // Without a goods row the frame gets COLOR_NONE, while the background picture still follows the
  // shown quality. With a row both follow the row, even where the quality text was switched to
  // blue for gold.
  m_frame->SetQuality(m_goodsCfg ? frame : COLOR_NONE, UICommonCfg::GetItemTipsBgQualityImgName(frame));
  m_videoBtn->InitVideoPath(m_goodsCfg ? m_goodsCfg->VideoPath : "", {});
  m_grant->Grants(shown);
  ShowButtons();
  const auto leave = Delegate<void()>::Of<&UIWindow::Close>(this);
  const auto beast = isBeast ? ShengWuTables().GetBaseConfig(static_cast<uint32_t>(shown.ItemId)) : nullptr;
  if (beast) {
    // A beast brings its ways along in its own row. Everything else is looked up by goods id, with
    // 0 when there is no row.
    m_ways->ShowWays(List<uint32_t>(std::begin(beast->GetWay), std::end(beast->GetWay)), leave);
  } else {
    m_ways->ShowWaysTo(m_goodsCfg ? m_goodsCfg->ItemID : 0, leave);
  }
  m_rectBg->GetRect()->Anchored.y = static_cast<float>(ask.YOffset);
}

void ItemTipsUI::ShowIcon() {
  const BootyBaseShowData& shown = *m_ask.Info;
  using enum BootyItemType;
  // Equipment and gold are handed over by id and type with a fixed 1, so the number in the show
  // data doesn't reach the icon. Other types pass the whole show data.
  if (shown.type == BOOTY_ITEM_TYPE_EQUIP || shown.type == BOOTY_ITEM_TYPE_GOLD) {
    m_iconItem->InitItem(static_cast<uint32_t>(shown.ItemId), 1, shown.type, false, true);
  } else {
    m_iconItem->InitItem(m_ask.Info);
  }
}

// Decides between breaking down and using. Exactly one of the two buttons is active, and the group
// around them is shown just for items from the bag that have something to do.
void ItemTipsUI::ShowButtons() {
  constexpr uint8_t kConsumable = 2;  // GoodsConfig.ItemType
  const int32_t func = m_goodsCfg ? m_goodsCfg->Func.FuncValue : 0;
  // An item asked for as currency loses the break-down button although its row allows it. If it
  // has a JumpWayID the group still appears, with the use button in it.
  const bool canBreakDown = func == GOODS_FUNCTYPE_CAN_BREAK_DOWN && !m_ask.IsCurrency;
  // Cards of these two kinds hide the whole group, even when their row has a way to jump to.
  const bool worksByItself = func == GOODS_FUNCTYPE_AD_TRIAL_CARD || func == GOODS_FUNCTYPE_DAILY_AD_CARD;
  const bool canUse = m_goodsCfg && (m_goodsCfg->JumpWayID != 0 || m_goodsCfg->ItemType == kConsumable ||
                                     func == GOODS_FUNCTYPE_CURRENCY || func == GOODS_FUNCTYPE_ACT_ITEM ||
                                     func == GOODS_FUNCTYPE_MULTI_CUSTOM_BOX);
  m_goBtnGroup->SetActive(m_ask.IsFromBag && !worksByItself && (canBreakDown || canUse));
  m_btnBreakDown->SetActive(canBreakDown);
  m_btnUse->SetActive(!canBreakDown);
}

// Tries the way of the item first. When there is none, or Jump returns false, the item itself is
// used, which needs a stack in m_ask.Goods.
void ItemTipsUI::OnClickUseBtn() {
  if (m_goodsCfg && m_goodsCfg->JumpWayID != 0 && Jump()) return;
  if (!m_ask.Goods) return;
  uint32_t piecesOfOneUse = 0;
  // Exactly one possible use is carried out at once. Any other count, 0 included, opens UseGoodsUI
  // with the same ask, and this window stays open behind it.
  if (ItemHelper::GetItemCanUseCount(m_ask.Goods, piecesOfOneUse) != 1) return ShowItemTip("UseGoodsUI", m_ask);
  // piecesOfOneUse starts at 0, so the maximum keeps the request at one piece or more.
  ItemUse::Use(*m_ask.Goods, std::max(piecesOfOneUse, 1u));
  Close();
}

// Returns true when the click has been dealt with, and false just when an activity item has no row
// for its way. The caller must have checked m_goodsCfg. The order matters: the cases that end in
// breaking down come before the ordinary jump.
bool ItemTipsUI::Jump() {
  const auto& func = m_goodsCfg->Func;
  if (func.FuncValue == GOODS_FUNCTYPE_CAN_BREAK_DOWN) {
    BreakDown();
    return true;
  }
  if (func.FuncValue == GOODS_FUNCTYPE_ACT_ITEM) {
    const auto way = ItemTables().GetGetGoodsWayConfig(m_goodsCfg->JumpWayID);
    if (!way) return false;
    // An item whose activity isn't open has nowhere to lead, so the player is asked about breaking
    // it down, with the question for that case. An open activity falls through to the jump below.
    if (!ActivityDataMgr::Instance().IsActivtyOpenAndDelay(static_cast<ResDef::ActivityType>(way->ActivityID))) {
      ItemDecomposeConfirmUI::Ask(m_goodsCfg, m_ask.Goods, ItemDecomposeConfirmUI::kQuestionWhenOver);
      Close();
      return true;
    }
  }
  // The first parameter is the id of what the item unlocks. Once that is unlocked the item is
  // offered for breaking down instead of leading there.
  if (func.FuncValue == GOODS_FUNCTYPE_AOSHU &&
      AoShuData().CheckAoShuIsUnLock(static_cast<uint32_t>(func.ArrFuncParam[0]))) {
    BreakDown();
    return true;
  }
  UIJumpMgr::Instance().JumpUI(m_goodsCfg->JumpWayID);
  Close();
  return true;
}

void ItemTipsUI::BreakDown() {
  ItemDecomposeConfirmUI::Ask(m_goodsCfg, m_ask.Goods);
  Close();
}
