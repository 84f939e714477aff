// What pets are worth, and the windows beside the one in which they grow.
#include <cmath>

#include "config/rows/build.h"
#include "config/rows/goods.h"
#include "config/rows/pet.h"
#include "config/rows/shop.h"
#include "features/plants/pets/pet_windows.h"
#include "game/event/IPetUI.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/player/pets/pet_net_mgr.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/ladder_price_cfg_mgr.h"
#include "game/tables/pet_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/attr/attr_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/show_figure.h"
#include "ui/plant_item/star_row.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

using Impact = ResDef::ResAttrImpactData;

namespace {
// "Pets of its element" and "Attack" become one name.
PetGain GainOf(const Impact& attr, std::string_view whose, float now, std::optional<float> next) {
  auto info = AttrHelper::GetAttrDisplayInfo(attr);
  if (!info) return {};
  return {.Icon = info->iconName,
          .Name = whose.empty() ? info->attrName : G::R(21180034, whose, info->attrName),
          .Now = now,
          .Next = next};
}

// Adds what the pet gives to other pets, by its levels.
void AddGifts(PetData& pet, bool canRise, List<PetGain>& gains) {
  constexpr uint8_t kToItsElement = 1;
  ResDef::PetUpLevelConfig level = pet.GetPetLevelCfg();
  GameActorAttrData now = pet.GetExAttrData();
  GameActorAttrData next = pet.GetNextLvExAttrData();
  for (const Impact& attr : level.ExtraAttr) {
    if (attr.DataType == 0) continue;
    gains.push_back(GainOf(attr, G::R(level.ExtraAttrTarget == kToItsElement ? 21180031 : 21180032),
                           now.GetAttr(attr.DataType),
                           canRise ? std::optional(next.GetAttr(attr.DataType)) : std::nullopt));
  }
}

// Adds what the pet gives to the player, by its stars.
void AddPlayerGains(PetData& pet, bool canRise, List<PetGain>& gains) {
  auto star = pet.GetPetUpStarCfg();
  auto nextStar = pet.GetPetNextUpStarCfg();
  if (!star || !CurPlayer()) return;
  for (ActorAttrDataType type : {ActorAttrDataType::Atk, ActorAttrDataType::Hp}) {
    auto number = static_cast<int32_t>(type);
    const Impact* now = AttrHelper::GetAttrImpactData(star->RoleImpactData, number);
    const Impact* next = nextStar ? AttrHelper::GetAttrImpactData(nextStar->RoleImpactData, number) : nullptr;
    if (now)
      gains.push_back(GainOf(*now, G::R(21180033), now->Value,
                             canRise ? std::optional(next ? next->Value : 0) : std::nullopt));
  }
}
}  // namespace

List<PetGain> PetGains(PetData& pet, PetFosterType way, std::string_view ownName) {
  List<PetGain> gains;
  auto row = pet.GetBaseConfig();
  if (!row) return gains;
  pet.UpdateAttrData();
  bool isLevel = way == PET_UP_LV;
  bool canRise = pet.IsActive && !(isLevel ? pet.CheckIsMaxLv() : pet.CheckIsMaxStar());
  auto star = pet.GetPetUpStarCfg();
  auto nextStar = pet.GetPetNextUpStarCfg();
  if (!isLevel && star && CurPlayer()) {
    gains.push_back({.Name = G::R(21180030),
                     .Now = star->ConversionRate,
                     .Next = canRise ? std::optional(nextStar->ConversionRate) : std::nullopt,
                     .IsShare = true});
  }
  for (const Impact& attr : row->InitImpactData) {
    if (attr.DataType == 0) continue;
    if (canRise) {
      float next = isLevel ? pet.GetNextLvAttrValue(attr.DataType) : pet.GetNextStarAttrValue(attr.DataType);
      gains.push_back(GainOf(attr, ownName, pet.GetAttrValue(attr.DataType), next));
    } else {
      float own =
          isLevel ? pet.GetNoInheritanceAttrData().GetAttr(attr.DataType) : pet.GetAttrValue(attr.DataType);
      gains.push_back(GainOf(attr, ownName, own, std::nullopt));
    }
  }
  isLevel ? AddGifts(pet, canRise, gains) : AddPlayerGains(pet, canRise, gains);
  std::erase_if(gains, [](const PetGain& gain) { return gain.Name.empty(); });
  return gains;
}

void ShowPetFigure(UIWindowBase& owner, Handle<UIActorWidget>& figure, Handle<Node> place, const PetData& pet) {
  auto look = pet.GetPetShowCfg();
  if (!look) return;
  ShowFigure(
      owner, figure, place,
      {.Model = look->ModelID, .Scale = look->ModelScale, .At = {look->ShowPosXOffset, look->ModelPosYOffset}});
}

// --- levels given back

void ResetPetLevelUI::RegisterEvent() {
  AddUIEvent<&ResetPetLevelUI::Close>(IPetUI_Event::ResetPetLevelSucceed);
  AddUIEvent<&ResetPetLevelUI::OnPets>(IPetUI_Event::UpdatePetData);
}
// The server may have reset the pet, and its answer was late.
void ResetPetLevelUI::OnPets() {
  const bool hasLevels = !m_pet || m_pet->PetLevel > 1;
  hasLevels ? ShowPrice() : Close();
}

void ResetPetLevelUI::Init(const Ref<PetData>& pet) {
  if (!pet) return;
  m_pet = pet;
  m_textTips->SetText(G::R(21150108, pet->PetName, PetDataMgr::PET_RESET_RETURN_RADIO() * 100));
  // The first one with a price comes where he has just reset others for free.
  const bool isFirst = PetDataMgr::Instance().PetResetCnt == PetDataMgr::PET_RESET_FREE_CNT();
  if (isFirst) UISys::Mgr().SetNewlyPaid(m_btnReset->GetNode());
  ShowPrice();
  ShowRewards();
}

// Some resets are free each day.
void ResetPetLevelUI::ShowPrice() {
  int32_t done = PetDataMgr::Instance().PetResetCnt;
  int32_t free = PetDataMgr::PET_RESET_FREE_CNT();
  m_isFree = done < free;
  UISys::Mgr().SetPaid(m_btnReset->GetNode(), !m_isFree);
  m_price = LadderPriceCfgMgr::Instance().GetLadderPriceCfg(PetDataMgr::PET_RESET_PRICE_ID(), done + 1);
  UISpriteHelper::SetSprite(m_btnReset->GetNode()->Get<Image>(), m_isFree ? "btn_green" : "btn_gold");
  m_textReset->SetText(G::R(m_isFree ? 21170031 : 21170032));
  m_textFree->SetText(G::R(21170033, std::max(free - done, 0), free));

  m_cost->Show(!m_isFree && m_price);
  if (!m_isFree && m_price) {
    m_cost->Show({.Currency = static_cast<ResDef::CurrencyType>(m_price->CurrencyType),
                  .Needed = m_price->CurrencyNum,
                  .InFull = true});
  }
}

// The player gets back a share of all that the pet's levels have cost.
void ResetPetLevelUI::ShowRewards() {
  ItemConfigMgr& items = ItemTables();
  Dict<uint32_t, uint32_t> spent;  // by item
  for (auto row : PetTables().GetPetLvUpAllCostCfg(static_cast<int32_t>(m_pet->PetLevel))) {
    const ResDef::PetUpCost& cost = row->CostItem;
    auto currency = cost.CurrencyType != 0 ? items.GetCurrencyTypeCfg(cost.CurrencyType) : nullptr;
    if (cost.ItemID != 0) spent[cost.ItemID] += cost.ItemCnt;
    if (currency) spent[currency->ItemId] += cost.CurrencyCnt;
  }
  List<std::pair<uint32_t, int32_t>> back;
  for (const auto& [item, count] : spent) {
    auto share = static_cast<int32_t>(PetDataMgr::PET_RESET_RETURN_RADIO() * static_cast<float>(count));
    if (share > 0) back.push_back({item, share});
  }
  ShowAll(m_rewards, back, m_tfRewards, m_itemReward, [&](auto& item, auto& each) {
    item.InitItem(each.first, each.second, BootyItemType{});
    item.SetNumStr(Format("{0}", each.second));
  });
}

void ResetPetLevelUI::OnClickResetBtn() {
  if (!m_pet) return;
  if (!m_isFree &&
      (!m_price || !ActorHelper::CheckCurrencyEnough(static_cast<ResDef::CurrencyType>(m_price->CurrencyType),
                                                     static_cast<uint32_t>(m_price->CurrencyNum), true)))
    return;
  PetNetMgr::Instance().PetResetReq(m_pet->PetId);
}

// --- a new pet

void PetActiveUI::Init(uint32_t petID) {
  Ref<PetData> pet = PetDataMgr::Instance().GetPetData(petID);
  if (!pet) return Close();
  auto quality = static_cast<int32_t>(pet->PetQuality);
  std::string frame = UICommonCfg::GetPlantQualityImgNameJ(quality);
  m_textName->SetText(pet->PetName);
  m_imgQuality->SetActive(!frame.empty());
  UISpriteHelper::SetSprite(m_imgQuality, frame);
  m_textQuality->SetText(UICommonCfg::GetQualityName(quality));
  CreateUIEffect(Eff_GET_PET_UI_BG, m_tfBack);
  CreateUIEffect(Eff_GET_PET_UI_TITLE, m_tfTitleGlow);
  CreateUIEffect(Eff_GET_PET_UI_APPEAR_BOOM, m_tfBurst);
  CreateUIEffect(EffectUnlockChapterSkill_Zi, m_tfVines);
  ShowPetPicture(m_imgIcon, *pet);
  auto look = pet->GetPetShowCfg();
  if (!look) return;
  ShowFigure(*this, m_model, m_tfModel,
             {.Model = look->ModelID,
              .Scale = look->ActiveUIScale,
              .At = {look->ActiveUIPosXOffset, look->ActiveUIPosYOffset}});
}

// --- a new star

void PetUpStarSucceedUI::Init(uint32_t petId, uint32_t oldStar) {
  const Ref<PetData> known = PetDataMgr::Instance().GetPetData(petId);
  if (!known) return Close();
  const auto pet = MakeRef<PetData>(*known);
  pet->PetStar = oldStar;
  constexpr float kLands = 0.85f;
  ShowStars(*this, m_oldStars, m_tfOldStars, oldStar, StarRow::AtLeastOne);
  ShowStars(*this, m_newStars, m_tfNewStars, oldStar + 1);
  for (const auto* stars : {&m_oldStars, &m_newStars}) {
    if (stars == &m_oldStars && oldStar == 0) continue;  // without stars there is only a grey one
    for (Handle<StarItem> each : *stars) each->CreatePetUpStarSuccessEffect({}, kLands);
  }
  CreateUIEffect(Eff_PET_UP_STAR_UI_TITLE, m_tfTitleGlow);
  CreateUIEffect(Eff_PET_UP_STAR_UI_APPEAR, m_tfIn);
  CreateUIEffect(Eff_PET_UP_STAR_UI_APPEAR_BOOM, m_tfBurst);
  CreateUIEffect(EffectUnlockChapterSkill_Zi, m_tfVines);
  ShowPetPicture(m_imgIcon, *pet);
  ShowPetFigure(*this, m_model, m_tfModel, *pet);
  ShowSkill(*pet);
  ShowAttrs(*pet);
}

// The skill that the new star brings.
void PetUpStarSucceedUI::ShowSkill(const PetData& pet) {
  auto row = PetTables().GetPetSkillUnlockConfig(pet.PetId, pet.PetStar + 1);
  auto build = row ? SkillConfigMgr::Instance().GetBuildConfig(static_cast<uint32_t>(row->BuildID)) : nullptr;
  m_goSkill->SetActive(static_cast<bool>(build));
  if (!build) return;
  CreateWidget<SkillItem>(m_itemSkill)->Init(build, true, false, true);
  m_textSkill->SetText(build->Name);
  m_textSkillDesc->SetText(Format(build->Desc, build->DescVal));
}

namespace {
AttrRowData StepOf(const PetGain& gain) {
  float next = gain.Next.value_or(gain.Now);
  if (gain.IsShare) {
    return {.Icon = gain.Icon,
            .Name = gain.Name,
            .Value = G::R(21180035, gain.Now * 100),
            .Next = G::R(21180036, next * 100, Format("+{0:F1}", (next - gain.Now) * 100))};
  }
  auto now = static_cast<int32_t>(gain.Now);
  int32_t more = static_cast<int32_t>(next) - now;
  auto text = [](int32_t number) { return TextConfigMgr::Numdispose(static_cast<uint64_t>(number)); };
  return {.Icon = gain.Icon,
          .Name = gain.Name,
          .Value = text(now),
          .Next = G::R(21180037, text(static_cast<int32_t>(next)),
                       Format(more > 0 ? "+{0}" : "-{0}", std::abs(more)))};
}
}  // namespace

void PetUpStarSucceedUI::ShowAttrs(PetData& pet) {
  List<PetGain> gains = PetGains(pet, PET_UP_STAR, "");
  ShowAll(m_attrs, gains, m_tfAttrs, m_itemAttr, [&](auto& row, auto& gain) {
    row.Show(StepOf(gain));
    CreateUIEffect(Eff_PET_UP_STAR_UI_SAO_GUANG, row.m_go);
  });
}
