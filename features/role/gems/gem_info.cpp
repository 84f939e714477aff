// What a gem is: its icon, its page, and the windows that show it outside the bag.
#include "features/role/gems/gem_info.h"

#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "config/rows/skill.h"
#include "features/role/gems/gem_roll.h"
#include "game/event/IEquipUI.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/equip_net_mgr.h"
#include "game/player/items/item_info.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/tips.h"
#include "proto/item.h"
#include "ui/item/booty_helper.h"
#include "ui/item/tip_frame.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr int32_t kQuality = 20360076, kCount = 20360077, kPlace = 20360078;
constexpr int32_t kNoGear = 20400004, kBetterIsSet = 20360075, kNoFreeGem = 20360074;

// Null both for a missing gem and for one whose part has no row, so a caller needs one check for
// the two.
Ptr<const ResDef::EquipTypeConfig> PlaceOf(Ptr<const ResDef::GemBaseConfig> gem) {
  return gem ? ItemTables().GetEquipTypeConfig(gem->BindPart) : nullptr;
}
}  // namespace

// --- icons

void GemItem::RefreshData(const Ref<ItemInfo>& info) {
  m_equipItem->RefreshData(info);
  m_equipItem->ShowType(EquipItemShowType::ShowGemNum, true);
  m_equipItem->SetLockActive(info->IsLock);
  m_goStart->SetActive(info->EquipOtherPage());
  ShowPlace(info->GetGemBaseConfig());
}
// For a gem that nobody holds: the icon is made from the table row with a count of 1. The lock and
// m_goStart belong to a held gem and are set in the other overload.
void GemItem::RefreshData(const ResDef::GemBaseConfig& gem) {
  m_equipItem->RefreshData(
      BootyHelper::GetBaseShowData(static_cast<uint32_t>(gem.ItemID), 1, BootyItemType::BOOTY_ITEM_TYPE_GOODS));
  ShowPlace(&gem);
}
void GemItem::ShowPlace(Ptr<const ResDef::GemBaseConfig> gem) {
  // Without a known place the sprite stays as it was.
  if (auto place = PlaceOf(gem)) UISpriteHelper::SetSprite(m_imgGemType, place->TypeIcon);
}

void GemSkillItem::InitBySkillId(uint32_t skillId) {
  auto skill = SkillConfigMgr::Instance().GetSkillBaseConfig(skillId);
  // Leaves before the click is bound, so an unknown skill gives a new item no tap. OnClick can
  // dereference m_skillCfg because it is set before the binding.
  if (!skill) return;
  m_skillCfg = skill;
  UISpriteHelper::SetSprite(m_imgSkill, skill->SkillIcon);
  BindClickEvent<&GemSkillItem::OnClick>(this);
}
void GemSkillItem::OnClick(Handle<GemSkillItem>) {
  UISys::Mgr().ShowWindowAsync<GemSkillLinkDesUI>(
      [this](Handle<GemSkillLinkDesUI> window) { window->Init(*m_skillCfg); });
}

// --- the page

void GemEquipInfoPage::Init(const Ref<ItemInfo>& info, bool isHideAllBtn) {
  // The buttons and their handlers read this later, so it is set before ShowButtons.
  m_itemInfo = info;
  m_comItem->RefreshData(info);
  m_comItem->ShowType(EquipItemShowType::Normal, false);
  auto gem = info->GetGemBaseConfig();
  m_type = gem ? gem->BindPart : 0;
  // A place implies a gem, so the gem may be dereferenced here. Otherwise the texts of the gem
  // shown before are wiped, as quality 0 empties the grade and the count.
  if (PlaceOf(gem)) {
    ShowTexts(gem->Name, gem->Quality, info->ItemNum(), gem);
  } else {
    ShowTexts("", 0, 0, nullptr);
  }
  ShowButtons(!isHideAllBtn);
}
void GemEquipInfoPage::Init(const Ref<BootyBaseShowData>& showData) {
  m_comItem->RefreshData(showData);
  ShowTexts(showData->ItemName, showData->Quality, static_cast<uint32_t>(showData->Num),
            ItemTables().GetGemBaseConfig(showData->ItemId));
  m_textGemNum->SetActive(showData->Num > 0);  // without a count the page is about the kind of gem
  // There is no held gem behind these data and m_itemInfo isn't set here, so the buttons must stay
  // hidden.
  ShowButtons(false);
}

// Quality 0 stands for nothing to tell: the grade and the count stay empty, whatever `count` is. A
// null gem leaves out the place, the description and the skills, but the name is still shown.
void GemEquipInfoPage::ShowTexts(const std::string& name, int32_t quality, uint32_t count,
                                 Ptr<const ResDef::GemBaseConfig> gem) {
  auto place = PlaceOf(gem);
  UISpriteHelper::SetSprite(m_imgBg, UICommonCfg::GetCompareTipsQualityImgName(quality));
  m_textName->SetText(name);
  m_textGemType->SetText(place ? G::R(kPlace, place->TypeName) : "");
  m_textGemQa->SetText(quality != 0 ? G::R(kQuality, UICommonCfg::GetQualityName(quality)) : "");
  m_textGemNum->SetText(quality != 0 ? G::R(kCount, count) : "");
  m_textDes->SetText(gem ? ItemTables().GetGemBaseConfigDesc(static_cast<uint32_t>(gem->ItemID)) : "");
  TipFrame::SetOutlines(quality, {m_textName, m_textGemType, m_textGemQa, m_textGemNum});
  ShowSkills(gem);
}

void GemEquipInfoPage::ShowSkills(Ptr<const ResDef::GemBaseConfig> gem) {
  List<uint32_t> skills;
  if (gem) {
    // The row may hold zeros between its skills: 0, 12, 0 gives one icon. If nothing is left, the
    // whole block is hidden.
    std::copy_if(gem->LinkSkill.begin(), gem->LinkSkill.end(), std::back_inserter(skills),
                 [](uint32_t skill) { return skill != 0; });
  }
  m_goExtraAttrsContainer->SetActive(!skills.empty());
  ShowAll(m_listLinkSkill, skills, m_rectExtraAttrsNode, m_itemGemSkill, &GemSkillItem::InitBySkillId);
}

// A locked gem isn't rolled, but its copies are.
void GemEquipInfoPage::ShowButtons(bool isShown) {
  m_goBtnContainer->SetActive(isShown);
  // Must come before the first use of m_itemInfo, which the overload for plain show data doesn't
  // set.
  if (!isShown) return;
  bool isLocked = m_itemInfo->IsLock;
  m_btnLock->SetActive(!isLocked);
  m_btnUnlock->SetActive(isLocked);
  // One gem of the stack is held back if it is locked: a locked stack of 1 can't be rolled, a
  // locked stack of 2 can, and so can an unlocked single gem.
  m_btnFresh->SetActive(ItemTables().CheckCanRoll(m_itemInfo->ItemID()) &&
                        m_itemInfo->ItemNum() > (isLocked ? 1u : 0u));
}

// Sends a request and changes nothing here. The two lock buttons swap when the page is filled
// again with the new state.
void GemEquipInfoPage::Lock(bool isLocked) {
  EquipNetMgr::Instance().GemLockReq(isLocked, m_itemInfo->ItemID(), CurPlayer()->EquipData->CurSelectPage(),
                                     m_type, m_itemInfo->CurPageGemEquipOrder);
}

void GemEquipInfoPage::OnClickFreshBtn() {
  int32_t order = m_itemInfo->CurPageGemEquipOrder;
  // Order 0 means that the gem sits in no place of the current page. One that sits in a place can
  // be rolled even if no other copy is free.
  if (order == 0 && m_itemInfo->CanOperateGemNum() == 0) return ShowTip(kNoFreeGem);
  UISys::Mgr().ShowWindowAsync<BaoshiXiLianUI>(
      [&](Handle<BaoshiXiLianUI> window) { window->Init(m_itemInfo->ItemID(), m_type, order); });
  GameEvent::Get<IEquipUI>().ShowGemTips(nullptr, false);
}

// There may be one gem of each type: a better one takes its place.
void GemEquipInfoPage::OnClickEquipBtn() {
  auto gem = m_itemInfo->GetGemBaseConfig();
  // A gem goes only into a place where gear is worn; a gem without a table row ends with the same
  // tip.
  if (!gem || !ItemInfo::IsEquip(CurPlayer()->EquipData->GetEquippedEquipDataByPos(m_type)))
    return ShowTip(kNoGear);
  const auto set = CurPlayer()->EquipData->GetEquipGemByEquip(CurPlayer()->EquipData->CurSelectPage(), m_type);
  // The first gem of the same type decides, and the loop goes no further. Against a set gem of
  // quality 4, a 5 takes over its order, while another 4 is refused. Gems without a table row are
  // passed over.
  for (const auto& [order, item] : set) {
    auto other = ItemTables().GetGemBaseConfig(static_cast<int32_t>(item->ItemID));
    if (!other || other->GemType != gem->GemType) continue;
    return gem->Quality > other->Quality ? Inlay(order) : ShowTip(kBetterIsSet);
  }
  // No gem of this type is set, so it takes the lowest free order: with 1, 2 and 4 taken, it goes
  // to 3.
  for (int32_t order = 1; order <= kGemOrders; ++order) {
    if (!set.Contains(order)) return Inlay(order);
  }
  // All five are taken by other types, so the player has to choose which one to give up. The event
  // makes the rows of GemTipXqPage take taps.
  GameEvent::Get<IEquipUI>().GemChangeMask(true);
}
void GemEquipInfoPage::Inlay(int32_t order) {
  EquipNetMgr::Instance().GemInlayReq(static_cast<int32_t>(m_itemInfo->ItemID()),
                                      CurPlayer()->EquipData->CurSelectPage(), m_type, order);
}

// --- windows

void GemTipsOutsideBag::ShowItem(const ItemTipAsk& ask) {
  // A held gem comes as Goods and is shown without buttons; anything else is told from Info, which
  // never has them.
  ask.Goods ? m_gemEquipInfoPage->Init(ask.Goods, true) : m_gemEquipInfoPage->Init(ask.Info);
}

void GemSkillLinkDesUI::Init(const ResDef::SkillBaseConfg& skill) {
  m_textSkillName->SetText(skill.SkillName);
  m_textDes->SetText(skill.SkillDesc);
  UISpriteHelper::SetSprite(m_imgGemIcon, skill.SkillIcon);
}
