// The tip of an item that unlocks a head, its frame, a bubble or a title.
#include "config/rows/goods.h"
#include "config/rows/title.h"
#include "features/role/item_tips/item_tips.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IEquipUI.h"
#include "game/heads/head_data_mgr.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/player/items/item_info.h"
#include "game/tables/goods_func_type.h"
#include "game/tables/head_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/attr/attr_helper.h"
#include "ui/attr/attr_row.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/social/comm_title_widget.h"
#include "ui/style/ui_common_cfg.h"

namespace {
constexpr uint8_t kAllPlants = 3;  // ExtraAttrTarget

// Own and Extra are shown as one list, Own first. Target tells whom Extra is for and has no
// bearing on Own.
struct StyleAttrs {
  std::vector<ResDef::ResAttrImpactData> Own, Extra;
  uint8_t Target = kAllPlants;
};

void AddAttrs(std::vector<ResDef::ResAttrImpactData>& to, const auto& from) {
  for (const ResDef::ResAttrImpactData& attr : from) {
    // Entries with DataType 0 are unused places in the row. Leaving them out here makes the size
    // of the list equal to the number of lines to show.
    if (attr.DataType != 0) to.push_back(attr);
  }
}
// The own attributes are passed apart from the row because titles keep them in AttrList and the
// others in ImpactData. The extra ones have the same field names in all three rows.
StyleAttrs AttrsOf(const auto& row, const auto& own) {
  StyleAttrs attrs;
  AddAttrs(attrs.Own, own);
  // A target of 0 means that the row has no extra attributes, so ExtraAttr isn't read and Target
  // keeps its default.
  if (row.ExtraAttrTarget == 0) return attrs;
  AddAttrs(attrs.Extra, row.ExtraAttr);
  attrs.Target = row.ExtraAttrTarget;
  return attrs;
}

// The attributes that a frame, bubble or title gives; heads give none.
StyleAttrs AttrsOfStyle(int32_t func, int32_t id) {
  HeadConfigMgr& styles = HeadTables();
  if (func == GOODS_FUNCTYPE_HEAD_FRAME) {
    if (const auto row = styles.GetHeadFrameCfg(id)) return AttrsOf(*row, row->ImpactData);
  } else if (func == GOODS_FUNCTYPE_CHAT_FRAME) {
    if (const auto row = styles.GetChatFrameCfg(id)) return AttrsOf(*row, row->ImpactData);
  } else if (func == GOODS_FUNCTYPE_TITLE) {
    if (const auto row = styles.GetTitleFrameCfg(static_cast<uint32_t>(id))) return AttrsOf(*row, row->AttrList);
  }
  // Heads, other functions and ids without a row end here. Both lists are empty then, which makes
  // ShowAttributes hide its block.
  return {};
}

// Names the page on which the style is worn. Heads get None like everything else, and
// OnClickGoUseBtn does nothing for None.
HeadUIType PageOf(int32_t func) {
  switch (func) {
    case GOODS_FUNCTYPE_HEAD_FRAME: return HeadUIType::head_BorderPage;
    case GOODS_FUNCTYPE_CHAT_FRAME: return HeadUIType::Chat_IconPage;
    case GOODS_FUNCTYPE_TITLE: return HeadUIType::Title_IconPage;
    default: return HeadUIType::None;
  }
}

// An attribute without display info still gets a row, with empty texts, so the rows keep matching
// the indexes of the lists. Values get a plus in front: "5" becomes "+5".
void ShowAttr(AttrRow& row, const ResDef::ResAttrImpactData& attr, const std::string& forWhom) {
  const auto info = AttrHelper::GetAttrDisplayInfo(attr);
  row.Show({.Icon = info ? info->iconName : "",
            .Name = info ? forWhom + info->attrName : "",
            .Value = info ? "+" + info->strVal : ""});
}
}  // namespace

void StyleTipsUI::BindMemberProperty() {
  m_titleItem = CreateWidget<CommTitleWidget>(m_itemTitle);
  m_ways = CreateWidget<ItemWays>(m_itemWays);
  m_grant = CreateWidget<GmGrant>(m_itemGrant, false);
}
// A finished break-down closes the tip wherever it was opened from. A change of the bag is looked
// at more closely in OnBag.
void StyleTipsUI::RegisterEvent() {
  AddUIEvent<&StyleTipsUI::Close>(IEquipUI_Event::OnEquipDecomposeSuccess);
  AddUIEvent<&StyleTipsUI::OnBag>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}
void StyleTipsUI::OnBag() {
  // Closes when the shown stack has left the bag. Tips opened from elsewhere, or without a stack,
  // don't depend on the bag and stay.
  if (m_ask.IsFromBag && m_ask.Goods && !IsInBag(*m_ask.Goods)) Close();
}

// Sets m_ask and m_goodsCfg first, because ShowPreview and ShowAttributes take just the style id
// and read the kind of style from m_goodsCfg.
void StyleTipsUI::ShowItem(const ItemTipAsk& ask) {
  m_ask = ask;
  const BootyBaseShowData& shown = *ask.Info;
  m_goodsCfg = ItemTables().GetGoodsConfig(static_cast<uint32_t>(shown.ItemId));
  m_textName->SetText(shown.ItemName);
  UICommonCfg::SetStyleItemQualityNameColor(m_textName, shown.Quality, true);
  m_textDesc->SetText(shown.Des);
  m_goBtn->SetActive(ask.IsFromBag);
  m_grant->Grants(shown);
  // The id of the frame, bubble or title, or 0 without a goods row. The kind is 0 then as well.
  const int32_t styleId = m_goodsCfg ? m_goodsCfg->Func.ArrFuncParam[0] : 0;
  // The background follows the goods row when there is one, while the name above is coloured by
  // the quality in the show data.
  const int32_t quality = m_goodsCfg ? m_goodsCfg->Quality : shown.Quality;
  UISpriteHelper::SetSprite(m_imgNameBg, UICommonCfg::GetStyleItemQualityNameBg(quality));
  ShowPreview(styleId);
  ShowAttributes(styleId);
  m_ways->ShowWaysTo(m_goodsCfg ? m_goodsCfg->ItemID : 0, Delegate<void()>::Of<&UIWindow::Close>(this));
}

// The kind matches one table at most, so no more than one of the three pointers is set. Each
// picture is switched by its own pointer, which also turns off what an earlier item has shown.
void StyleTipsUI::ShowPreview(int32_t styleId) {
  HeadConfigMgr& styles = HeadTables();
  const int32_t func = m_goodsCfg ? m_goodsCfg->Func.FuncValue : 0;
  const auto frame = func == GOODS_FUNCTYPE_HEAD_FRAME ? styles.GetHeadFrameCfg(styleId) : nullptr;
  const auto bubble = func == GOODS_FUNCTYPE_CHAT_FRAME ? styles.GetChatFrameCfg(styleId) : nullptr;
  const auto title =
      func == GOODS_FUNCTYPE_TITLE ? styles.GetTitleFrameCfg(static_cast<uint32_t>(styleId)) : nullptr;
  // Heads and styles without a row have nothing to preview, so the whole block is hidden.
  m_goPreview->SetActive(frame || bubble || title);
  m_imgHeadFrameIcon->SetActive(static_cast<bool>(frame));
  m_imgChatFrameIcon->SetActive(static_cast<bool>(bubble));
  m_tfTitleNode->SetActive(static_cast<bool>(title));
  if (frame) UISpriteHelper::SetSprite(m_imgHeadFrameIcon, frame->Icon);
  if (bubble) {
    UISpriteHelper::SetSprite(m_imgChatFrameIcon, bubble->Icon);
    m_textIcon->SetText(bubble->Name);
  }
  if (title) m_titleItem->Init(title, false, false);
}

// Puts both lists into one column of rows. With 2 own and 1 extra attribute, rows 0 and 1 read
// Own, and row 2 reads Extra[2 - 2].
void StyleTipsUI::ShowAttributes(int32_t styleId) {
  const StyleAttrs attrs = AttrsOfStyle(m_goodsCfg ? m_goodsCfg->Func.FuncValue : 0, styleId);
  // The words go in front of the names of the extra attributes alone, and just when these are for
  // all plants. For another target the name stands by itself.
  const std::string forWhom = attrs.Target == kAllPlants ? G::R(texts::kAllPlants) : "";
  const size_t own = attrs.Own.size(), all = own + attrs.Extra.size();
  m_goAttr->SetActive(all > 0);
  // Runs before the loop because the loop needs a row for each index. It is also called with 0, so
  // rows of an earlier item don't stay.
  AdjustIconNum(m_tipsAttrItem, static_cast<int32_t>(all), m_tfAttr, m_itemAttr);
  for (size_t i = 0; i < all; ++i) {
    i < own ? ShowAttr(*m_tipsAttrItem[i], attrs.Own[i], "")
            : ShowAttr(*m_tipsAttrItem[i], attrs.Extra[i - own], forWhom);
  }
}

// The button leads to where the item is needed. What the player has already, can't wear yet, or can't reach from
// here may be broken down.
void StyleTipsUI::OnClickGoUseBtn() {
  const HeadUIType page = m_goodsCfg ? PageOf(m_goodsCfg->Func.FuncValue) : HeadUIType::None;
  if (page == HeadUIType::None) return;
  const HeadDataMgr& styles = HeadDataMgr::Instance();
  const auto id = static_cast<uint32_t>(m_goodsCfg->Func.ArrFuncParam[0]);
  // Needed means not active yet but possible to activate. Just then is the jump tried, and the tip
  // closes when it succeeds.
  const bool isNeeded = !styles.IsActiveItem(page, id) && styles.CanActiveItem(page, id);
  if (isNeeded && UIJumpMgr::Instance().JumpUI(m_goodsCfg->JumpWayID)) return Close();
  // Reached when the style isn't needed or the jump has failed. The tip stays open behind the
  // question, and the event for a finished break-down closes it.
  ItemDecomposeConfirmUI::Ask(m_goodsCfg, m_ask.Goods);
}
