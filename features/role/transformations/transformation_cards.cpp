#include "features/role/transformations/transformation_cards.h"

#include "base/format.h"
#include "config/rows/transformation.h"
#include "game/player/current_player.h"
#include "game/tables/bian_shen_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/show_figure.h"
#include "ui/plant_item/star_row.h"
#include "ui/style/ui_common_cfg.h"

static void ShowElement(Handle<Image> picture, uint32_t magicType) {
  std::string element = UICommonCfg::GetSkillMagicTypeImgName(static_cast<int32_t>(magicType));
  picture->SetActive(!element.empty());
  if (!element.empty()) UISpriteHelper::SetSprite(picture, element);
}

void BianShenItem::RefreshData(const Ref<BianShenInfo>& info) {
  BianShenType = info->BianShenType;
  auto row = info->GetBianShenBaseConfig();
  if (!row) return;
  std::string frame = UICommonCfg::GetBianShenQualityFrameImgName(row->Quality);
  UISpriteHelper::SetSprite(m_imgQlty, frame);
  UISpriteHelper::SetSprite(m_imgBtmQlty, frame + "_2");
  UISpriteHelper::SetSprite(m_imgIcon, row->FightIcon);
  ShowElement(m_imgAttr, row->MagicType);
  ShowStars(*this, m_stars, m_tfStarNode, info->IsActive ? info->StarLv : 0);
  m_textName->SetText(row->BianShenName);
  m_textLv->SetText(Format("{0}", info->Level));
  m_goLv->SetActive(info->IsActive);
  m_goLock->SetActive(!info->IsActive);
  m_goIsFight->SetActive(info->IsWear);
  m_tfRedPoint->SetActive(!info->IsActive && info->ActiveOrLvUpItem().IsThere());
}

void BianShenModelItem::Show(size_t place, const Ref<BianShenInfo>& info) {
  m_textNumber->SetText(Format("{0}", place + 1));
  auto row = info ? info->GetBianShenBaseConfig() : nullptr;
  if (!row) {
    auto slot = BianShenTables().GetBianShenFightConfig(static_cast<uint32_t>(place) + 1);
    uint32_t level = slot ? slot->PlayerLevel : 0;
    return RefreshEmpty(!slot || !CurPlayer() || CurPlayer()->Level() < level, level);
  }
  m_info = info;
  m_goHasInfo->SetActive(true);
  m_goNoInfo->SetActive(false);
  ShowBianShenFigure(*this, m_model, m_tfModel, *row);
  ShowStars(*this, m_stars, m_tfStarNode, info->StarLv);
  ShowElement(m_imgAttr, row->MagicType);
  m_textLv->SetText(G::R(20180008, info->Level));
}
void BianShenModelItem::RefreshEmpty(bool isLock, uint32_t level) {
  m_info = nullptr;
  m_goHasInfo->SetActive(false);
  m_goNoInfo->SetActive(true);
  m_goLock->SetActive(isLock);
  m_goAdd->SetActive(!isLock);
  m_textTip->SetText(isLock && level > 0 ? G::R(21150103, level) : "");
}

void ShowBianShenSkills(UIWindowBase& owner, std::vector<Handle<SkillItem>>& items, Handle<Node> row,
                        Item<SkillItemView> cell, uint32_t type, uint32_t level) {
  const auto& skills = BianShenTables().GetSkillConfigList(type);
  owner.ShowAll(items, skills, row, cell, [&](auto& item, auto& each) {
    const ResDef::BianShenSkillConfig& skill = *each;
    bool isUnlocked = level >= skill.NeedBianShenLv;
    item.Init(SkillConfigMgr::Instance().GetBuildConfig(skill.BuildID), true, true, isUnlocked);
    item.Init(skill.Icon, skill.Quality, isUnlocked, true);
    item.SetDesc(isUnlocked || level == 0 ? skill.SKillName : G::R(21007045, skill.NeedBianShenLv));
  });
}
void ShowBianShenFigure(UIWindowBase& owner, Handle<UIActorWidget>& figure, Handle<Node> place,
                        const ResDef::BianShenBaseConfig& row) {
  ShowFigure(owner, figure, place, {.Model = row.ModelID});
}
