/*
 * Fills the attribute sections of a gear tip. UpdatePage is the way in: it hands the piece to
 * ShowBase, ShowExtra, ShowStones and ShowSuit, and GearTold decides which sections appear and how
 * much of the piece's growth is counted. Each section fits its own list of row widgets to the data
 * and then refills them, so the page can be updated again for another piece. The owner matters
 * only for the suit, where his worn pieces are counted.
 */
#include "features/role/gear_tips/gear_attrs.h"

#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/item.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"

namespace {
// kReached colours the growth of base values as well as the suit steps that are fulfilled.
constexpr Color kReached = House::Enough, kNotReached = House::Missing, kNotCounted = House::Done;
}  // namespace

void EquipTipsGemItemGroup::Init(uint32_t gemID) {
  constexpr int32_t kEmpty = 21001086, kName = 21001087, kAttr = 21001088;
  auto stone = gemID != 0 ? ItemTables().GetStoneCfg(gemID) : nullptr;
  // Three cases: id 0 shows an empty hole, a known id shows its stone, and an id without a stone
  // config hides the row.
  Show(gemID == 0 || stone);
  // Text and icon are reset before the early return, because the row may still show the stone of
  // an earlier piece.
  m_textAttr->SetText("");
  UISpriteHelper::SetSprite(m_imgGemIcon, "ty_img_xq");
  if (!stone) return m_textGemName->SetText(G::R(kEmpty));
  if (auto goods = ItemTables().GetGoodsConfig(gemID)) {
    UISpriteHelper::SetSprite(m_imgGemIcon, goods->IconName_Man);
  }
  m_textGemName->SetText(G::R(kName, stone->Level, stone->StoneTypeName));
  std::string given;
  for (const ResDef::ResAttrImpactData& attr : stone->ImpactData) {
    const auto shown = attr.DataType != 0 && attr.Value != 0 ? AttrHelper::GetAttrDisplayInfo(attr) : std::nullopt;
    // The gap goes before each attribute but the first, so the text neither begins nor ends with
    // spaces.
    if (shown) given += (given.empty() ? "" : "  ") + G::R(kAttr, shown->attrName, shown->strVal);
  }
  m_textAttr->SetText(given);
}

void EquipTipsSuitItem::Init(const ResDef::SuitActiveConfig& step, Color color) {
  constexpr int32_t kStep = 21001089;
  const ResDef::ResAttrImpactData& attr = step.ImpactData;
  auto row = attr.DataType != 0 && attr.Value != 0
                 ? AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(attr.DataType)
                 : nullptr;
  // A step without a usable attribute hides its row, but ShowSuit still counts it when it looks
  // for the highest step.
  Show(static_cast<bool>(row));
  if (!row) return;
  bool isPercent = row->IsShowPercent == 1;
  // Percent values are stored as fractions: 0.25 is shown as 25%.
  std::string value = isPercent ? Format("{0}%", attr.Value * 100) : Format("{0}", attr.Value);
  m_go->Get<Text>()->SetText(Colored(color, G::R(kStep, step.Num, row->AttrShowName, value)));
}

void EquipTipsNormalAttrPage::UpdatePage(const Ref<ItemInfo>& piece, GearTold told,
                                         const Ref<PlayerDataBase>& owner) {
  if (!piece) return;
  // The owner's pieces come first, then those of the current player. With neither this is null,
  // and ShowSuit counts 0 pieces.
  Ref<EquipData> wardrobe = owner ? owner->EquipData : CurPlayer() ? CurPlayer()->EquipData : nullptr;
  ShowBase(*piece, told);
  ShowExtra(*piece, told);
  // Has to come before ShowStones, which hides the section again when the piece has no open hole.
  m_goGemContainer->SetActive(told == GearTold::Whole);
  if (told == GearTold::Whole) ShowStones(*piece);
  ShowSuit(piece, told, wardrobe);
}

void EquipTipsNormalAttrPage::ShowBase(const ItemInfo& piece, GearTold told) {
  constexpr int32_t kMore = 21001082;
  auto equip = piece.EquipCfg();
  m_goAttrsContainer->SetActive(static_cast<bool>(equip));
  if (!equip) return;
  auto prefix = piece.GetEquipPrefixParamConfig();
  auto star = told != GearTold::Piece ? piece.GetEquipUpStarLvConfig() : nullptr;
  // The two bonuses are added, not multiplied: a prefix of 0.5 and a star rate of 0.25 give 1.75,
  // not 1.875. For GearTold::Piece the star is left out.
  float rate = 1 + (prefix ? prefix->LevelParam : 0) + (star ? star->AttrAddRate : 0);
  // A piece told as InBag gets the star's rate above, but no separate text for its growth.
  bool countsGrowth = told == GearTold::Whole || told == GearTold::Worn;
  AdjustIconNum(m_baseAttrsList, equip->ImpactData.Count(), m_rectAttrsNode, m_itemAttrs);
  for (size_t i = 0; i < m_baseAttrsList.size(); ++i) {
    const ResDef::ResAttrImpactData& attr = equip->ImpactData[i];
    float more = countsGrowth
                     ? piece.GetUpLvAddValByAddType(attr.DataType) + piece.GetUpStarAddValByAddType(attr.DataType)
                     : 0;
    m_baseAttrsList[i]->Refresh(attr, rate, false, "", more > 0 ? Colored(kReached, G::R(kMore, more)) : "");
  }
  // For the other values of GearTold the level rows aren't refilled, so the node is hidden with
  // whatever it holds.
  m_rectLvAttrsNode->SetActive(told == GearTold::Piece);
  if (told == GearTold::Piece) ShowLevels(piece);
}

void EquipTipsNormalAttrPage::ShowLevels(const ItemInfo& piece) {
  constexpr int32_t kByLevel = 20360067;
  auto level = piece.GetEquipUpLevelConfig();
  // Without a level config there are 0 rows, and so the loop below never touches the null pointer.
  AdjustIconNum(m_lvAttrList, level ? level->ImpactData.Count() : 0, m_rectLvAttrsNode, m_itemAttrs);
  for (size_t i = 0; i < m_lvAttrList.size(); ++i) {
    // The rate is 1: neither prefix nor star raises what a level gives.
    m_lvAttrList[i]->Refresh(level->ImpactData[i], 1, true, G::R(kByLevel));
  }
}

// A piece that nobody owns yet has no extra attributes; the tip tells that it may get some.
void EquipTipsNormalAttrPage::ShowExtra(const ItemInfo& piece, GearTold told) {
  constexpr int32_t kMayGet = 21001084;
  auto prefix = piece.GetEquipPrefixParamConfig();
  // Extra attributes grow by AttachAttrParam, while ShowBase uses the LevelParam of the same
  // prefix config.
  float rate = 1 + (prefix ? prefix->AttachAttrParam : 0);
  const Ref<net::CSExtraAttrData>& extra = piece.ExtraAttrData();
  int32_t count = extra ? extra->ExtraAttrCount : 0;
  AdjustIconNum(m_extraAttrsList, count, m_rectExtraAttrsNode, m_itemAttrs);
  for (int32_t i = 0; i < count; ++i) {
    const net::CSExtraAttrEntry& attr = *extra->ExtraAttrList[i];
    UITipsAttrsItem& row = *m_extraAttrsList[static_cast<size_t>(i)];
    row.SetDataAddType(static_cast<ActorAttrDataType>(attr.AttrID), static_cast<ActorAttrAddType>(attr.AddType));
    row.SetBaseValue(rate * attr.AttrValue);
    row.Refresh();
  }
  // The hint needs all of this: no extra attributes yet, a piece told by itself, and a library id
  // other than 0. An empty library then still gives no hint.
  bool canTell =
      count == 0 && told == GearTold::Piece && piece.EquipCfg() && piece.EquipCfg()->ExtraAttrLibID != 0;
  const auto* library = canTell ? &ItemTables().GetExtraAttrCfgList(piece.EquipCfg()->ExtraAttrLibID) : nullptr;
  bool hasHint = library && !library->empty();
  m_textExtraAttrsTips->SetActive(hasHint);
  if (hasHint) m_textExtraAttrsTips->SetText(G::R(kMayGet, library->front()->AttrIdx));
  // With neither rows nor a hint the whole section goes, heading and all.
  m_goExtraAttrsContainer->SetActive(count > 0 || hasHint);
}

void EquipTipsNormalAttrPage::ShowStones(const ItemInfo& piece) {
  // The number of holes comes from the stars, not from the stones, so holes without a stone get a
  // row too.
  int32_t holes = piece.EquipCfg() ? EquipData::GetStoneUnLockCnt(piece.EquipCfg(), piece.EquipStarLv()) : 0;
  m_goGemContainer->SetActive(holes > 0);
  AdjustIconNum(m_gemItemList, holes, m_rectGemNode, m_itemGem);
  for (int32_t i = 0; i < holes; ++i) {
    m_gemItemList[static_cast<size_t>(i)]->Init(i < piece.StoneCnt() ? piece.EquipHoleStone()[i]->StoneID : 0);
  }
}

void EquipTipsNormalAttrPage::ShowSuit(const Ref<ItemInfo>& piece, GearTold told, const Ref<EquipData>& wardrobe) {
  constexpr int32_t kSuit = 21001083, kSuitWithCount = 21001085;
  auto suit = piece->GetEquipSuitConfig();
  m_goSuitContainer->SetActive(static_cast<bool>(suit));
  if (!suit) return;
  int32_t worn = wardrobe ? wardrobe->GetEquippedSuitNum(piece) : 0;
  int32_t most = 0;
  AdjustIconNum(m_suitItemList, suit->SuitActiveList.Count(), m_rectSuitAttrsNode, m_itemSuitAttGroup);
  for (size_t i = 0; i < m_suitItemList.size(); ++i) {
    const ResDef::SuitActiveConfig& step = suit->SuitActiveList[i];
    most = std::max(most, step.Num);
    bool isCounted = told == GearTold::Whole || told == GearTold::Worn;
    // With steps at 2, 4 and 6 pieces and 3 worn, the first is reached and the others aren't. Told
    // as Piece or InBag, all steps get the neutral colour, since nothing is counted there.
    m_suitItemList[i]->Init(step, !isCounted ? kNotCounted : worn >= step.Num ? kReached : kNotReached);
  }
  // Stands after the loop because `most` is complete only then; in the example above the title
  // gets 3 and 6.
  m_textSuitTitle->SetText(told == GearTold::Whole ? G::R(kSuitWithCount, suit->SuitNameTextId, worn, most)
                                                   : G::R(kSuit, suit->SuitNameTextId));
}
