#include "features/role/skins/star_windows.h"

#include "config/rows/fashion.h"
#include "config/rows/goods.h"
#include "config/rows/reward.h"
#include "config/rows/skill_caster.h"
#include "features/role/skins/skin_gains.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IFashionUI.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/skins/fashion_net_mgr.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/item/item_tip.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/spell_item/ao_shu_item.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"

using ResDef::FashionType;

namespace {
constexpr int32_t kUnlockSound = 242;
constexpr int32_t kNewSkin = 21960016, kNewSpell = 21960017, kStarReached = 21960018;
constexpr float kBigGun = 1.5f, kBigFigure = 1.3f, kBigSpell = 1.5f;

bool Is(const FashionInfo& skin, FashionType type) { return skin.FashionType() == type; }

// Shows clothes on the player, with the gun that he wears; a gun is shown alone.
void ShowSkinOn(UIActorWidget& figure, const ResDef::FashionConfig& skin) {
  const bool isGun = skin.FashionType == static_cast<int32_t>(FashionType::GunFashionType);
  const float scale = isGun ? kBigGun : kBigFigure;
  figure.m_go->Scale = {scale, scale, scale};
  if (!isGun) return figure.UpdateCurPlayerModel(skin.FashionID, 0);
  if (CurPlayer()) {
    figure.UpdateWeaponModel(static_cast<ResDef::RoleBodyType>(CurPlayer()->BodyType), skin.FashionID);
  }
}
}  // namespace

// --- a skin as an icon

void FashionItem::InitItem(const Ref<FashionInfo>& info) {
  m_info = info;
  BindClickEvent<&FashionItem::OnClick>(this);
  Ptr<const ResDef::FashionConfig> row = info ? info->FashionCfgData.FashionConfig : nullptr;
  if (!row || !CurPlayer()) return;
  const bool isWoman =
      static_cast<ResDef::RoleBodyType>(CurPlayer()->BodyType) == ResDef::RoleBodyType::ROLE_BODY_FEMALE;
  UISpriteHelper::SetSprite(m_imgFashionIcon, isWoman ? row->IconFemale : row->IconMale);
  UISpriteHelper::SetSprite(m_imgQualityFrame, UICommonCfg::GetPlantQualityImgNameE(row->Quality));
}
void FashionItem::ShowOwned() {
  const bool isOwned = m_info && m_info->IsActive();
  m_goMask->SetActive(!isOwned);
  m_tfStarNode->SetActive(isOwned);
  AdjustIconNum(m_stars, isOwned ? static_cast<int32_t>(m_info->FashionStar()) : 0, m_tfStarNode, m_itemStar);
}
void FashionItem::OnClick(Handle<FashionItem>) {
  if (m_info) ShowSkinTip(m_info->FashionID());
}

// --- a new skin

UIActorWidget& FashionActiveUI::Figure() {
  if (!m_figure) m_figure = CreateWidgetByType<UIActorWidget>(m_goModel);
  return *m_figure;
}

void FashionActiveUI::Init(uint32_t fashionID) {
  Ptr<const ResDef::FashionConfig> row = FashionTables().GetFashionConfig(fashionID);
  m_textTitle->SetText(G::R(kNewSkin));
  CreateUIEffect(EffectFashionActiveTitle, m_tfEffTitle);
  if (!row) return;
  ShowSkin(*row, 1);
  ShowSkinOn(Figure(), *row);
  ShowSkills(fashionID, row->FashionType == static_cast<int32_t>(FashionType::GunFashionType));
  UIButton::PlaySound(kUnlockSound);
}
void FashionActiveUI::InitPlantFashionUI(uint32_t fashionID) {
  Ptr<const ResDef::FashionConfig> row = FashionTables().GetFashionConfig(fashionID);
  m_isPlant = true;
  m_textTitle->SetText(G::R(kNewSkin));
  CreateUIEffect(EffectFashionActiveTitle, m_tfEffTitle);
  if (!row) return;
  ShowSkin(*row, 1);
  Figure().UpdateModel(
      static_cast<uint32_t>(FashionTables().GetPlantMaxMergeLvFashionModelID(static_cast<int32_t>(fashionID))));
  ShowSkills(fashionID, false);
}
// A weapon's own skill stands above the common one.
void FashionActiveUI::ShowSkills(uint32_t fashionID, bool areOfWeapon) {
  Ref<FashionInfo> skin = CurPlayer() ? CurPlayer()->FashionData->GetFashionInfoByID(fashionID) : nullptr;
  SkinStar star = skin ? skin->FashionCfgData.FashionUpStarConfig : nullptr;
  auto show = [&](Handle<Node> place, Item<SkinSkillDetailWidgetView> template_, bool isOwn, bool isThere) {
    place->SetActive(isThere);
    if (!isThere) return;
    Handle<SkinSkillDetailWidget> skill = CreateWidget<SkinSkillDetailWidget>(template_);
    skill->InitWidget(*skin, star, isOwn, false);
    skill->SetUnlockState(true);
  };
  show(m_goOwnSkill, m_itemOwnSkill, true, areOfWeapon && star && star->ExcBuildID != 0);
  show(m_goNewSkill, m_itemNewSkill, false, star && star->BuildID != 0);
  m_goPanel->SetActive(m_goOwnSkill->ActiveSelf() || m_goNewSkill->ActiveSelf());
}

void FashionActiveUI::Init(Ptr<const ResDef::XianFaBaseConfig> spell) {
  if (!spell) return;
  m_textTitle->SetText(G::R(kNewSpell));
  CreateUIEffect(EffectAoShuActiveUI_Title, m_tfEffTitle);
  CreateUIEffect(EffectAoShuActiveUI_Item_Top, m_tfEffTop);
  CreateUIEffect(EffectAoShuActiveUI_Item_Bottom, m_tfEffBottom);
  m_tfSpell->SetActive(true);
  CreateWidgetByType<AoShuItemWidget>(m_tfSpellItem)->Init(spell, kBigSpell);
  m_goName->SetActive(true);
  m_itemElement->SetActive(false);
  m_textName->SetText(spell->Name);
  m_goNewSkill->SetActive(true);
  CreateWidget<SkinSkillDetailWidget>(m_itemNewSkill)->InitWidget(spell);
}

// A new look of a plant may complete that of a hybrid, which is celebrated next.
void FashionActiveUI::OnDestroy() {
  GoodNews::OnDestroy();
  if (m_isPlant) GameEvent::Get<IFashionUI>().CheckUnLockHybridPlantFashion();
}

// --- a skin that can get a star

// The next star that raises the skill, or null: some stars leave it as it is.
static SkinStar StarThatRaises(Ptr<const ResDef::BuildConfig> (*skillOf)(SkinStar), const FashionInfo& skin) {
  const auto now = skillOf(skin.FashionCfgData.FashionUpStarConfig);
  uint32_t star = skin.FashionStar();
  SkinStar next = skin.FashionCfgData.NextFashionUpStarConfig;
  while (next && skillOf(next) == now) next = FashionTables().GetFashionUpStarConfig(skin.FashionID(), ++star + 1);
  return next;
}

void SkinStarSkill::InitWidget(const FashionInfo& skin, bool isOwn) {
  constexpr int32_t kStar = 21001044, kNextStar = 21002016;
  const FashionConfigData& rows = skin.FashionCfgData;
  auto skillOf = isOwn ? &OwnSkillOf : &SkillOf;
  SkinStar next = StarThatRaises(skillOf, skin);
  const bool isWeapon = Is(skin, FashionType::GunFashionType);
  Show(next && skillOf(next) && (isWeapon || !isOwn));
  if (!Visible()) return;
  ShowIcon(m_now, m_tfNow, skillOf(rows.FashionUpStarConfig), skin.IsActive());
  ShowIcon(m_next, m_tfNext, skillOf(next), skin.IsActive());
  m_textNow->SetText(G::R(kStar, skin.FashionStar()));
  m_textNext->SetText(G::R(kStar, next->FashionStar));
  const bool isNextStar = next == rows.NextFashionUpStarConfig;
  m_textDesc->SetText(Format("{0}{1}", isNextStar ? G::R(kNextStar) : G::R(kStar, next->FashionStar) + "：",
                             isOwn ? next->ExtraWordDesc : next->WordDesc));
  m_imgTagDi->SetActive(isWeapon);
  m_textTag->SetText(G::R(isOwn ? 21001097 : 21001098));
  VqUIUitl::SetQexOutlineColor(m_textTag->GetNode(), isOwn ? "ab4d14"_rgb : "1a4590"_rgb);
  UISpriteHelper::SetSprite(m_imgTagDi, isOwn ? "role_tag_zhuanshu" : "role_tag_xietong");
}
void SkinStarSkill::ShowIcon(Handle<SkillItem>& icon, Handle<Node> place, Ptr<const ResDef::BuildConfig> skill,
                             bool isUnlocked) {
  if (!icon) icon = CreateWidgetByType<SkillItem>(place);
  icon->Show(static_cast<bool>(skill));
  if (skill) icon->Init(skill, true, false, isUnlocked);
}

void SkinPrice::Show(const Ref<FashionInfo>& skin, uint32_t neededStar) {
  Show(true);
  m_skin->InitItem(skin);
  m_textStars->SetText(
      Price{.Needed = neededStar, .InFull = true, .Counted = skin->FashionStar()}.Write(*m_textStars));
}

void FashionUpStarUI::BindMemberProperty() {
  m_icon = CreateWidget<FashionItem>(m_itemFashion);
  m_nowStars = CreateWidget<FashionStarNode>(m_itemCurrStarNode);
  m_nextStars = CreateWidget<FashionStarNode>(m_itemNextStarNode);
  m_ownSkill = CreateWidget<SkinStarSkill>(m_itemSkillDetail1);
  m_skill = CreateWidget<SkinStarSkill>(m_itemSkillDetail2);
  m_costs = {CreateWidget<PlantUpLvCostItem>(m_itemCostGoods1), CreateWidget<PlantUpLvCostItem>(m_itemCostGoods2)};
  m_parents = {CreateWidget<SkinPrice>(m_itemParent1), CreateWidget<SkinPrice>(m_itemParent2)};
}
void FashionUpStarUI::RegisterEvent() {
  AddUIEvent<&FashionUpStarUI::RefreshUI>(IFashionUI_Event::UpdateFashionData);
  AddUIEvent<&FashionUpStarUI::ShowCosts>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  AddUIEvent<&FashionUpStarUI::OnFashionStarUpSuccess>(IFashionUI_Event::OnFashionStarUpSuccess);
}

void FashionUpStarUI::Init(uint32_t fashionID) {
  m_skin = CurPlayer() ? CurPlayer()->FashionData->GetFashionInfoByID(fashionID) : nullptr;
  m_icon->InitItem(m_skin);
  RefreshUI();
}
void FashionUpStarUI::RefreshUI() {
  constexpr int32_t kClothes = 20290011, kGuns = 20290012;
  if (!m_skin || m_skin->IsMaxStar()) return Close();
  const FashionConfigData& rows = m_skin->FashionCfgData;
  if (!rows.FashionConfig) return;
  m_textTitle->SetText(G::R(Is(*m_skin, FashionType::GunFashionType) ? kGuns : kClothes));
  m_textName->SetText(rows.FashionConfig->Name);
  m_nowStars->RefreshStar(m_skin->FashionStar(), true);
  m_nextStars->RefreshStar(m_skin->FashionStar() + 1, true);

  List<AttrRowData> gains = StarGains(rows.FashionUpStarConfig, rows.NextFashionUpStarConfig);
  ShowAll(m_attrs, gains, m_rectStarAttrRoot, m_itemStarAttrTemp);
  m_ownSkill->InitWidget(*m_skin, true);
  m_skill->InitWidget(*m_skin, false);
  ShowCosts();
}

// Either of the two things pays for the star. A hybrid's skin needs the skins of both parents at the next star
// instead.
void FashionUpStarUI::ShowCosts() {
  SkinStar star = m_skin ? m_skin->FashionCfgData.FashionUpStarConfig : nullptr;
  m_goMateral->SetActive(static_cast<bool>(star));
  if (!star) return;
  const bool isHybrid = Is(*m_skin, FashionType::BridPlantFashionType);
  for (size_t i = 0; i < m_costs.size(); ++i) {
    const ResDef::ConsumeItemEntry& cost = star->Consume[i];
    Ref<FashionInfo> parent = isHybrid ? CurPlayer()->FashionData->GetFashionInfoByID(cost.ItemID) : nullptr;
    m_parents[i]->Show(static_cast<bool>(parent));
    m_costs[i]->Show(!parent && cost.ItemID != 0);
    if (parent) {
      m_parents[i]->Show(parent, m_skin->FashionStar() + 1);
    } else if (cost.ItemID != 0) {
      m_costs[i]->Show({.Item = cost.ItemID, .Needed = cost.ItemCnt, .InFull = true});
    }
  }
  // Once the usual thing has run out, the rare one pays.
  const ResDef::ConsumeItemEntry& usual = star->Consume[0];
  UISys::Mgr().SetPaid(m_btnUpStar->GetNode(), !ActorHelper::HasItems(usual.ItemID, usual.ItemCnt));
  m_goNormalText->SetActive(!isHybrid && star->Consume[1].ItemID != 0);
  m_goPlantFashionText->SetActive(isHybrid && star->Consume[1].ItemID != 0);
}

void FashionUpStarUI::OnClickUpStarBtn() {
  if (!m_skin) return;
  const bool isHybrid = Is(*m_skin, FashionType::BridPlantFashionType);
  if ((isHybrid && !m_skin->CheckHybridPlantFashionUpStarCost(true)) || !m_skin->CheckUpStarCost(true)) return;
  FashionNetMgr::Instance().UpStarFashionReq(m_skin->FashionID(), m_skin->FashionStar());
}
void FashionUpStarUI::OnFashionStarUpSuccess(uint32_t fashionID, uint32_t oldStar) {
  if (m_skin && m_skin->FashionID() == fashionID &&
      !FashionTables().GetFashionUpStarConfig(fashionID, oldStar + 1))
    Close();
}

// --- a skin that has got a star

void FashionStarUpSuccessUI::InitUI(uint32_t fashionID, uint32_t oldStar) {
  m_textTitle->SetText(G::R(kStarReached));
  CreateUIEffect(EffectFashionStarUpTitle, m_tfEffTitle);
  Ref<FashionInfo> skin = CurPlayer() ? CurPlayer()->FashionData->GetFashionInfoByID(fashionID) : nullptr;
  if (!skin || !skin->FashionCfgData.FashionConfig) return;
  ShowSkin(*skin->FashionCfgData.FashionConfig, oldStar + 1);
  ShowSkinOn(*CreateWidgetByType<UIActorWidget>(m_goModel), *skin->FashionCfgData.FashionConfig);

  SkinStar old = FashionTables().GetFashionUpStarConfig(fashionID, oldStar);
  SkinStar now = FashionTables().GetFashionUpStarConfig(fashionID, oldStar + 1);
  ShowGains(StarGains(old, now));
  m_goStarMax->SetActive(!now);
  const bool isWeapon = Is(*skin, FashionType::GunFashionType);
  m_tfWeaponSkill->SetActive(isWeapon);
  if (isWeapon) {
    constexpr float kScale = 0.87f;
    Handle<WeaponSkinPageSkillWidget> skills = CreateWidgetByType<WeaponSkinPageSkillWidget>(m_tfWeaponSkill);
    skills->m_go->Scale = {kScale, kScale, 1};
    skills->InitWidget(skin, now);
  } else {
    ShowSkill(SkillOf(now));
  }
  UIButton::PlaySound(kUnlockSound);
}
