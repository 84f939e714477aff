// Chests, potions and other things that are used several at a time, and what is in them.
#include "config/rows/goods.h"
#include "features/role/item_tips/item_tips.h"
#include "game/event/ICommUI.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/tables/goods_func_type.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/item_use.h"
#include "proto/plant_box.h"
#include "ui/button/count_picker.h"
#include "ui/item/booty_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

namespace {
// Whether the player chooses what he gets from the chest.
bool IsToChooseFrom(const ResDef::GoodsConfig& goods) {
  return goods.Func.FuncValue == GOODS_FUNCTYPE_MULTI_CUSTOM_BOX ||
         goods.Func.FuncValue == GOODS_FUNCTYPE_MULTI_CUSTOM_BOX_NONE_BAG;
}
// These kinds have a list of contents to ask the server for, kept under the first parameter.
// GOODS_FUNCTYPE_NORMAL_BOX isn't among them: it is labelled as a chest by IsChest but shows no
// list.
bool ShowsContents(const ResDef::GoodsConfig& goods) {
  switch (goods.Func.FuncValue) {
    case GOODS_FUNCTYPE_SHOW_BOX:
    case GOODS_FUNCTYPE_CUSTOM_BOX:
    case GOODS_FUNCTYPE_FARM_HARVEST_BOX:
    case GOODS_FUNCTYPE_FARM_STEAL_BOX: return true;
    default: return IsToChooseFrom(goods);
  }
}

bool IsChest(const ResDef::GoodsConfig& goods) {
  return goods.Func.FuncValue == GOODS_FUNCTYPE_NORMAL_BOX ||
         (ShowsContents(goods) && goods.Func.ArrFuncParam[0] != 0);  // tools of the farm hold nothing
}

std::string OddsText(float ratio) {
  // The ratio is a part of 1, so 0.125 gives "12.5%". Rounding to four decimals first removes the
  // noise of a float: 0.07 arrives as about 7.00000003 and becomes 7, before the format cuts the
  // text to two decimals.
  constexpr double kDecimals = 10000;
  return NumberText(std::round(static_cast<double>(ratio) * 100 * kDecimals) / kDecimals, "0.##") + "%";
}
}  // namespace

void UseGoodsUI::BindMemberProperty() {
  m_frame = CreateWidget<TipFrame>(m_itemFrame);
  m_rewardItem = CreateWidgetByType<RewardItem>(m_tfItemNode);
  m_picker = m_goUseNum->Get<CountPicker>();
  m_picker->OnLimit =
      Delegate<void(bool)>::Fn(this, [](bool isHighest) { ShowTip(isHighest ? 20010187 : 20010188); });
  m_picker->OnEmpty = Delegate<void()>::Fn(this, [] {});  // the button tells him what is missing
  // All stacks of the item are counted, but a request uses one of them.
  const auto ofStack = [this] { return static_cast<int32_t>(m_ask.Goods->ItemNum()); };
  // Most and OnTyped read the stack when they are called, since m_ask is filled after this method.
  // They need m_ask.Goods, which is why ShowButtons hides the picker without a stack.
  m_picker->Most = Delegate<int32_t()>::Fn(this, ofStack);
  // With 250 pieces in stacks of up to 100, typing 150 on a full stack gives 100.
  m_picker->OnTyped =
      Delegate<int32_t(int32_t)>::Fn(this, [ofStack](int32_t typed) { return std::min(typed, ofStack()); });
}
// The contents come as an event that every window can hear, while the odds come back through the
// callback given to AskOdds.
void UseGoodsUI::RegisterEvent() { AddUIEvent<&UseGoodsUI::OnContents>(ICommUI_Event::GetBootyCfgInfo); }

// The row must be found first, as all three helpers read it. AskForContents comes last and the
// window is usable without its answer.
void UseGoodsUI::ShowItem(const ItemTipAsk& ask) {
  m_ask = ask;
  m_goodsCfg = ItemTables().GetGoodsConfig(static_cast<uint32_t>(ask.Info->ItemId));
  ShowButtons();
  ShowInformation();
  AskForContents();
}

void UseGoodsUI::ShowButtons() {
  const bool canUse = m_ask.IsFromBag && m_ask.Goods && m_goodsCfg;
  m_btnUse->SetActive(canUse);
  // Chests to choose from need no number here, since BoxCustomUseUI asks for it. The row is read
  // after canUse has shown that it exists.
  m_goUseNum->SetActive(canUse && !IsToChooseFrom(*m_goodsCfg));
}

// Fills in what the show data and the row tell. If there is a stack, ShowCount then replaces the
// description and the number with those of the player's own item.
void UseGoodsUI::ShowInformation() {
  const BootyBaseShowData& shown = *m_ask.Info;
  constexpr int32_t kKind = 20210022, kChest = 21002045, kCount = 21001169, kQuality = 21001170;
  m_textName->SetText(shown.ItemName);
  TipFrame::SetOutlines(shown.Quality, {m_textName, m_textQuaDesc, m_textTypeDesc, m_textNum});
  m_textNum->SetText(shown.Num > 0 ? G::R(kCount, shown.Num) : "");
  // The label for chests is the one type named here; other items leave the line empty.
  m_textTypeDesc->SetText(m_goodsCfg && IsChest(*m_goodsCfg) ? G::R(kKind, G::R(kChest)) : "");
  m_rewardItem->InitItem(m_ask.Info, false);
  const int32_t quality = m_goodsCfg ? m_goodsCfg->Quality : shown.Quality;
  // Without a row the frame has no quality of its own, but the background and the text use the one
  // from the show data.
  m_frame->SetQuality(m_goodsCfg ? quality : COLOR_NONE, UICommonCfg::GetItemTipsBgQualityImgName(quality));
  m_textQuaDesc->SetText(G::R(kQuality, UICommonCfg::GetQualityName(quality)));
  m_textDesc->SetText(m_goodsCfg ? m_goodsCfg->FuncDescTextId : shown.Des);
  if (m_ask.Goods) ShowCount();
}

// The text and the picker's upper limit count all stacks, while the picker starts with the one
// stack. With stacks of 100, 100 and 50 it says 250 and starts at 100 when a full stack was
// tapped.
void UseGoodsUI::ShowCount() {
  constexpr int32_t kOwned = 20010192;
  const int32_t owned = CurPlayer() ? CurPlayer()->EquipData->GetItemNum(m_ask.Goods->ItemID()) : 0;
  m_textDesc->SetText(m_ask.Goods->Desc());
  m_textNum->SetText(G::R(kOwned, owned));
  m_picker->Highest = owned;
  m_picker->Set(static_cast<int32_t>(m_ask.Goods->ItemNum()));
}

void UseGoodsUI::OnClickUseBtn() {
  if (!m_ask.Goods || !m_goodsCfg) return;
  // Nothing is used yet for these chests. The stack goes on to the window where the player
  // chooses, and this one closes.
  if (IsToChooseFrom(*m_goodsCfg)) {
    UISys::Mgr().ShowWindowAsync<BoxCustomUseUI>(
        [this](Handle<BoxCustomUseUI> window) { window->Init(m_ask.Goods, m_ask.Info); });
    return Close();
  }
  // An empty number isn't sent. It is filled with the whole stack and the player gets a message,
  // so using it takes a second press.
  if (m_picker->IsEmpty()) {
    m_picker->Set(m_picker->Most());
    return ShowTip(20010189);
  }
  ItemUse::Use(*m_ask.Goods, static_cast<uint32_t>(m_picker->Count()));
  // ItemTipsUI opens this window without closing itself, so it may still be behind it, showing the
  // item that has just been used.
  UISys::Mgr().CloseWindow<ItemTipsUI>();
  Close();
}

// --- what is in it

void UseGoodsUI::AskForContents() {
  // The old contents and rows go before the new question, so that nothing of an earlier item is
  // seen while the answer is on its way, or if none comes.
  m_contents = nullptr;
  RemoveUnuseItem(m_showList, 0);
  m_goBoxInsideScroll->SetActive(false);
  // 0 means that there is nothing to ask for. OnContents also drops all answers while it is 0.
  m_bootyId =
      m_goodsCfg && ShowsContents(*m_goodsCfg) ? static_cast<uint32_t>(m_goodsCfg->Func.ArrFuncParam[0]) : 0;
  if (m_bootyId == 0) return;
  ItemUse::AskContents(m_bootyId);
  // The id is copied into the callback. If the window shows another chest by the time the odds
  // arrive, the ids differ and the odds are ignored.
  ItemUse::AskOdds(m_bootyId, ItemUse::HearOdds::Fn(this, [this, asked = m_bootyId](const auto& odds) {
                     if (asked == m_bootyId) OnOdds(*odds);
                   }));
}

// Other windows ask for chests, too, so only the answer about this one counts.
void UseGoodsUI::OnContents(Ref<net::CSGetBootyCfgRes> contents) {
  // The count is checked before the first entry is read. Just that entry's BootyID is compared, so
  // one answer is taken to be about one chest.
  if (m_bootyId == 0 || contents->BootyCfgCnt == 0 || contents->BootyConfigList[0]->BootyID != m_bootyId) return;
  AdjustIconNum(m_showList, static_cast<int32_t>(contents->BootyCfgCnt), m_gridContent->GetNode(), m_itemReward);
  // Kept for OnOdds, which relies on row i of m_showList standing for entry i of this list.
  m_contents = contents;
  for (size_t i = 0; i < m_showList.size(); ++i) {
    m_showList[i]->InitItem(BootyHelper::GetBaseShowData(*contents->BootyConfigList[i]));
    m_showList[i]->ActiveNum(true);
  }
  // Of a long list two and a half rows are seen.
  const bool showsOdds = m_goodsCfg->CanShowBoxRand == 1;
  constexpr size_t kColumns = 4;
  constexpr float kMostRows = 2.5f;
  // Odds are written below the icons, so the rows stand further apart and the last one has more
  // space under it.
  m_gridContent->Gap.y = showsOdds ? 40 : 12;
  m_gridContent->Padding.Bottom = showsOdds ? 44 : 14;
  // Rounds up to full rows: 5 things take (5 + 3) / 4 = 2 rows, and 9 take 3, which is cut to 2.5.
  // The half row lets the player see that the list goes on.
  const float rows = std::min(kMostRows, static_cast<float>((m_showList.size() + kColumns - 1) / kColumns));
  // There is one gap fewer than rows. At 2.5 rows with odds that is 2.5 cells and 1.5 gaps of 40,
  // so 60, plus the padding at both ends.
  m_goBoxInsideScroll->GetRect()->SizeDelta.y = m_gridContent->Padding.Top + m_gridContent->Padding.Bottom +
                                                rows * m_gridContent->Cell.y + (rows - 1) * m_gridContent->Gap.y;
  m_goBoxInsideScroll->SetActive(true);
}

// Odds that come before the contents have no row to stand in.
void UseGoodsUI::OnOdds(const net::CSQueryBootyRatioRes& odds) {
  // The row can be read without a check, because a chest is asked about just when m_goodsCfg
  // exists.
  if (m_goodsCfg->CanShowBoxRand != 1 || !m_contents) return;
  for (uint32_t k = 0; k < odds.ItemCnt; ++k) {
    const net::CSBootyItemRatioEntry& entry = *odds.ItemList[k];
    for (size_t i = 0; i < m_showList.size(); ++i) {
      const net::CSBootyConfigEntry& row = *m_contents->BootyConfigList[i];
      // An active name marks a row that has its odds. If the same item is in the chest twice, the
      // first entry fills the first heap and the second entry passes over it to the next.
      const bool hasOdds = m_showList[i]->m_textName->GetNode()->ActiveSelf();  // another heap of the same
      if (hasOdds || row.ItemID != entry.ItemID || row.ItemType != entry.ItemType) continue;
      m_showList[i]->SetName(OddsText(entry.Ratio));
      m_showList[i]->m_textName->SetActive(true);
      // One entry fills one row. Without this it would also fill the later heaps of the same item,
      // and their own odds would find no place.
      break;
    }
  }
}
