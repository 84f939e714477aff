// The tips of items that unlock clothes, weapons, backgrounds and spells, and of what other players wear.
#include "config/rows/build.h"
#include "config/rows/fashion.h"
#include "config/rows/goods.h"
#include "config/rows/skill_caster.h"
#include "features/role/item_tips/item_tips.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/player/current_player.h"
#include "game/player/other_player_data.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/spells/ao_shu_data_mgr.h"
#include "game/tables/ao_shu_cfg_mgr.h"
#include "game/tables/goods_func_type.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/attr/attr_items.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/plant_item/plant_attr_type_tabs.h"
#include "ui/plant_item/skill_item.h"
#include "ui/skin_item/background.h"
#include "ui/skin_item/fashion_card_item.h"
#include "ui/skin_item/skin_skills.h"
#include "ui/video_button/video_btn_item.h"

namespace {
constexpr auto kWeapon = ResDef::FashionType::GunFashionType;

Ptr<const ResDef::GoodsConfig> GoodsOf(const ItemTipAsk& ask) {
  return ItemTables().GetGoodsConfig(static_cast<uint32_t>(ask.Info->ItemId));
}

Ptr<const ResDef::XianFaBaseConfig> SpellOf(int32_t itemId) {
  Ptr<const ResDef::XianFaBaseConfig> spell;
  for (const auto& row : AoShuTables().GetAllAoShuBaseConfig()) {
    if (row->ActiveItemID == itemId) spell = row;
  }
  return spell;
}

// Pages teach a spell, and raise it up to its last level.
bool NeedsPages(int32_t spell) {
  const auto id = static_cast<uint32_t>(spell);
  const auto level = static_cast<int32_t>(AoShuData().GetUnLockAoShuEntryLevel(id));
  return !AoShuData().CheckAoShuIsUnLock(id) || !AoShuTables().CheckAoShuIsLimitedLevel(spell, level);
}
}  // namespace

SkinTip::SkinTip(const ItemTipAsk& ask) {
  const PlayerDataBase* owner = ask.Owner ? static_cast<PlayerDataBase*>(ask.Owner.Get()) : CurPlayer().Get();
  if (!owner || !owner->FashionData) return;
  const auto goods = GoodsOf(ask);
  const uint32_t id = ask.Skin != 0 || ask.Owner ? ask.Skin : goods ? goods->ActiveFashionID : 0;
  Skin = owner->FashionData->GetFashionInfoByID(id);
  Body = owner->BodyType;
}
std::string SkinTip::Name(const ItemTipAsk& ask) const {
  const auto row = Skin && ask.Skin != 0 ? Skin->FashionCfgData.FashionConfig : nullptr;
  return row ? row->Name : ask.Info->ItemName;
}

void ShowSkinAttrs(UIWindowBase& window, std::vector<Handle<CommonAttrItem>>& rows, Handle<Node> place,
                   Item<CommonAttrItemView> row, const FashionInfo& skin) {
  constexpr uint8_t kAllPlants = 3;  // ExtraAttrTarget
  std::vector<std::function<void(CommonAttrItem&)>> fills;
  const auto star = skin.FashionCfgData.FashionUpStarConfig;
  if (star) {
    for (const auto& attr : star->ImpactData) {
      if (attr.DataType == 0) break;
      fills.push_back([&attr](CommonAttrItem& item) { item.UpdateItem(attr); });
    }
  }
  const auto look = skin.FashionCfgData.FashionConfig;
  if (look) {
    for (const auto& attr : look->ShowAttrList) {
      if (attr.ShowName.empty()) break;
      fills.push_back(
          [&attr](CommonAttrItem& item) { item.UpdateItem(attr.ShowName, attr.ShowValue, attr.ShowIcon, false); });
    }
  }
  if (star && star->ExtraAttrTarget == kAllPlants) {
    fills.push_back([&attr = star->ExtraAttr[0]](CommonAttrItem& item) {
      item.UpdateItem(attr, true, G::R(texts::kAllPlants));
    });
  }
  window.ShowAll(rows, fills, place, row, [&](auto& item, auto& fill) { fill(item); });
}

bool ItemTipSkill::Show(uint32_t buildId, std::string_view name, std::string_view tag) {
  const auto build = buildId != 0 ? SkillConfigMgr::Instance().GetBuildConfig(buildId) : nullptr;
  UIWindowBase::Show(static_cast<bool>(build));
  if (!build) return false;
  if (!m_skill) m_skill = CreateWidgetByType<SkillItem>(m_tfSkillItem);
  m_skill->Init(build, true, false, true);
  m_textName->SetText(name.empty() ? build->Name : std::string(name));
  m_textDesc->SetText(Format(build->Desc, build->DescVal));
  m_imgTag->SetActive(!tag.empty());
  m_textTag->SetText(tag);
  m_btnTip->SetActive(static_cast<bool>(OnTip));
  return true;
}

// --- clothes, weapons and spells

void FashionItemTipsUI::BindMemberProperty() {
  constexpr uint32_t kBelowSkins = 504;
  m_attrTypeItem = CreateWidgetByType<PlantAttrTypeItem>(m_tfAttrTypeItem);
  m_fashionStarNode = CreateWidget<FashionStarNode>(m_itemFashionStarNode);
  m_currSkillItem = CreateWidget<ItemTipSkill>(m_itemSkill);
  m_currFeatureItem = CreateWidget<ItemTipSkill>(m_itemFeature);
  m_actorModel = CreateWidgetByType<UIActorWidget>(m_tfModelRoot);
  m_videoBtn = CreateWidget<VideoBtnItem>(m_itemVideoBtn);
  m_ways = CreateWidget<ItemWays>(m_itemWays);
  m_grant = CreateWidget<GmGrant>(m_itemGrant, false);
  CreateUIEffect(kBelowSkins, m_tfEffDiBan);
}

void FashionItemTipsUI::ShowItem(const ItemTipAsk& ask) {
  m_ask = ask;
  m_goodsCfg = GoodsOf(ask);
  const bool isSpell = !ask.Owner && m_goodsCfg && m_goodsCfg->Func.FuncValue == GOODS_FUNCTYPE_AOSHU;
  m_btnUse->SetActive(ask.IsFromBag);
  m_ways->ShowWaysTo(m_goodsCfg ? m_goodsCfg->ItemID : 0, Delegate<void()>::Of<&UIWindow::Close>(this));
  if (!ask.Owner) m_grant->Grants(*ask.Info);
  m_imgAoShu->SetActive(isSpell);
  m_tfModelRoot->SetActive(!isSpell);
  m_fashionStarNode->Show(!isSpell);
  m_currSkillItem->OnTip = nullptr;
  isSpell ? ShowSpell() : ShowSkin();
}

void FashionItemTipsUI::ShowSkin() {
  constexpr int32_t kSkills = 21002036;
  m_textSkillTitle->SetText(G::R(kSkills));
  const SkinTip tip(m_ask);
  m_fashionInfo = tip.Skin;
  m_textFashionName->SetText(tip.Name(m_ask));
  m_goAttrNode->SetActive(false);
  m_goSkill->SetActive(false);
  if (!tip.Skin || !tip.Skin->FashionCfgData.FashionConfig) return;
  const FashionInfo& skin = *tip.Skin;
  const ResDef::FashionConfig& row = *skin.FashionCfgData.FashionConfig;
  m_attrTypeItem->ShowElement(static_cast<int32_t>(row.MagicType));
  m_fashionStarNode->Show(!skin.IsDefaultFashion());
  m_fashionStarNode->RefreshStar(skin.FashionStar(), skin.IsActive());
  ShowSkinAttrs(*this, m_attrItemList, m_gridAttr->GetNode(), m_itemAttr, skin);
  m_goAttrNode->SetActive(!m_attrItemList.empty());
  ShowFigureOf(skin, tip.Body);

  m_currSkillItem->OnTip = Delegate<void()>::Fn(this, [this] { ShowSkills(false); });
  m_currFeatureItem->OnTip = Delegate<void()>::Fn(this, [this] { ShowSkills(true); });
  const auto star = skin.FashionCfgData.FashionUpStarConfig;
  const bool hasFeature = star && skin.FashionType() == kWeapon;
  const bool hasSkill = m_currSkillItem->Show(star ? star->BuildID : 0);
  m_goSkill->SetActive(m_currFeatureItem->Show(hasFeature ? star->ExcBuildID : 0, {}, row.Tag) || hasSkill);

  const auto& stars = skin.FashionCfgData.StarList;
  if (m_ask.Owner || !m_goodsCfg || stars.empty()) return m_videoBtn->InitVideoPath("", {});
  const ResDef::FashionUpStarConfig& last = *stars.back();
  const uint32_t build = last.ExcBuildID != 0 ? last.ExcBuildID : last.BuildID;
  m_videoBtn->InitGoodsID(m_ask.Info->ItemId,
                          build != 0 ? List<int32_t>{static_cast<int32_t>(build)} : List<int32_t>());
}

void FashionItemTipsUI::ShowFigureOf(const FashionInfo& skin, RoleBodyType owner) {
  const auto body = static_cast<ResDef::RoleBodyType>(owner);
  const bool isWeapon = skin.FashionType() == kWeapon;
  const float scale = isWeapon ? 1.5f : 1;
  m_tfModelRoot->Scale = {scale, scale, scale};
  if (const auto& row = *skin.FashionCfgData.FashionConfig; row.FashionPlantID != 0) {
    m_actorModel->UpdateModel(row.ModelID);
  } else if (isWeapon) {
    m_actorModel->UpdateWeaponModel(body, skin.FashionID());
  } else {
    m_actorModel->UpdatePlayerModel(body, skin.FashionID());
  }
  m_actorModel->SetSortingOrder(5);
}

void FashionItemTipsUI::ShowSkills(bool isOwn) {
  if (m_fashionInfo) ShowSkinSkills(*m_fashionInfo, isOwn, !isOwn);
}

// Shows the spell at the level that the player has, or at that with which he would learn it.
void FashionItemTipsUI::ShowSpell() {
  const auto spell = SpellOf(m_ask.Info->ItemId);
  if (!spell) return;
  constexpr int32_t kNameWithLevel = 20741007, kSkill = 21180008, kAttributes = 21180009;
  const auto id = static_cast<uint32_t>(spell->XianFaID);
  m_attrTypeItem->ShowElement(spell->AttrType);
  UISpriteHelper::SetSprite(m_imgAoShu, spell->Icon);
  m_textSkillTitle->SetText(G::R(kSkill));
  m_textAttrName->SetText(G::R(kAttributes));
  m_textFashionName->SetText(spell->Name);
  if (AoShuData().CheckAoShuIsUnLock(id)) {
    const uint32_t level = AoShuData().GetUnLockAoShuEntryLevel(id);
    m_textFashionName->SetText(G::R(kNameWithLevel, spell->Name, level));
    return ShowSpellAt(*spell, static_cast<int32_t>(level));
  }
  const auto& levels = AoShuTables().GetAoShuLevelUpCfgs(spell->XianFaID);
  if (!levels.empty()) ShowSpellAt(*spell, levels[0]->Level);
}

void FashionItemTipsUI::ShowSpellAt(const ResDef::XianFaBaseConfig& spell, int32_t level) {
  const auto row = AoShuTables().GetAoShuLevelUpCfg(spell.XianFaID, level);
  if (!row) return;
  std::vector<ResDef::ResAttrImpactData> attrs;
  for (const auto& attr : row->ImpactData) {
    if (attr.DataType > 0) attrs.push_back(attr);
  }
  m_goAttrNode->SetActive(!attrs.empty());
  ShowAll(m_attrItemList, attrs, m_gridAttr->GetNode(), m_itemAttr,
          [&](auto& item, auto& attr) { item.UpdateItem(attr); });

  m_currFeatureItem->Show(0u);
  m_goSkill->SetActive(
      m_currSkillItem->Show(static_cast<uint32_t>(row->BuildID), G::R(20741007, spell.Name, level)));
  const bool hasOwnVideo = m_goodsCfg && !m_goodsCfg->VideoPath.empty();
  m_videoBtn->InitVideoPath(hasOwnVideo ? m_goodsCfg->VideoPath : spell.VideoPath, {row->BuildID});
}

// An item that is still needed leads the player to where it is used; one that he doesn't need may be broken down.
void FashionItemTipsUI::OnClickUseBtn() {
  if (!m_goodsCfg) return;
  const bool isSpell = m_goodsCfg->Func.FuncValue == GOODS_FUNCTYPE_AOSHU;
  if (!isSpell && !m_fashionInfo) return;
  const bool isNeeded = isSpell ? NeedsPages(m_goodsCfg->Func.ArrFuncParam[0]) : !m_fashionInfo->IsMaxStar();
  if (!isNeeded) {
    ItemDecomposeConfirmUI::Ask(m_goodsCfg, m_ask.Goods);
  } else if (!UIJumpMgr::Instance().JumpUI(m_goodsCfg->JumpWayID)) {
    return;
  }
  Close();
}

// --- backgrounds

void BgFashionItemTipsUI::BindMemberProperty() {
  m_ways = CreateWidget<ItemWays>(m_itemWays);
  m_grant = CreateWidget<GmGrant>(m_itemGrant);
}

void BgFashionItemTipsUI::ShowItem(const ItemTipAsk& ask) {
  m_ask = ask;
  m_goodsCfg = GoodsOf(ask);
  m_textGetWay->SetText(ask.Info->GetWay);
  m_goGetWay->SetActive(!ask.Info->GetWay.empty());
  m_ways->ShowWaysTo(m_goodsCfg ? m_goodsCfg->ItemID : 0, Delegate<void()>::Of<&UIWindow::Close>(this));
  m_btnUse->SetActive(ask.IsFromBag);
  if (!ask.Owner) m_grant->Grants(*ask.Info);
  const SkinTip tip(ask);
  m_fashionInfo = tip.Skin;
  m_textFashionName->SetText(tip.Name(ask));
  // When the tip bears the skin's name, not the item's, the description says what it is about.
  const bool isOfItem = ask.Owner || tip.Name(ask) == ask.Info->ItemName;
  m_textBgDesc->SetText(isOfItem ? ask.Info->Des : Format("{0}：{1}", ask.Info->ItemName, ask.Info->Des));
  m_goAttrNode->SetActive(false);
  if (!tip.Skin) return;
  SetBgFashion(m_imgBg, tip.Skin->FashionID(), tip.Body);
  ShowSkinAttrs(*this, m_attrItemList, m_gridAttr->GetNode(), m_itemAttr, *tip.Skin);
  m_goAttrNode->SetActive(!m_attrItemList.empty());
}

void BgFashionItemTipsUI::OnClickUseBtn() {
  if (!m_goodsCfg || !m_fashionInfo) return;
  if (m_fashionInfo->IsActive()) {
    ItemDecomposeConfirmUI::Ask(m_goodsCfg, m_ask.Goods);
  } else if (!UIJumpMgr::Instance().JumpUI(m_goodsCfg->JumpWayID)) {
    return;
  }
  Close();
}
