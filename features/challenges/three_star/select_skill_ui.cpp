/*
 * Lets the player pick several skills from one offer during a three-star battle, and picks for him
 * when time runs out. OnCreate holds the pause and starts a timer that ticks each second; InitUI
 * then fills the window with the offer. Each item keeps its own chosen state in IsShow, and
 * ChosenCount, the texts and the answer are all derived from it. Both the button and the timer end
 * in Send, which answers with the places of the skills in the offer, not with their IDs.
 */
#include <algorithm>

#include "battle/record/player_records.h"
#include "client/battle/control/battle_sys.h"
#include "client/challenges/elite_challenge_data_mgr.h"
#include "config/rows/attribute.h"
#include "config/rows/build.h"
#include "config/rows/elite_challenge.h"
#include "config/rows/model.h"
#include "config/rows/plant.h"
#include "config/rows/plant_display.h"
#include "core/util/vq_zunda_util.h"
#include "features/challenges/three_star/three_star_battle.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/plant_card/card_picture.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

// --- a skill

void ThreeStarSelectSkillItem::InitSkillItem(uint32_t buildID) {
  const auto build = SkillConfigMgr::Instance().GetBuildConfig(buildID);
  if (!build) return;
  Choose(false);
  m_textSkillDesc->SetText(Format(build->Desc, build->DescVal));
  const auto plant = PlantTables().GetPlantConfig(static_cast<int32_t>(build->RelevanceID));
  // Some skills belong to no plant. They show the icon of the build and have no attribute badge,
  // so the method ends early for them.
  m_imgAttrBG->SetActive(static_cast<bool>(plant));
  if (!plant) return UISpriteHelper::SetSprite(m_imgPlant, build->Icon);
  CardPicture{.Picture = plant->CardIcon, .Model = plant->CardModelPath}.Show(*this, m_imgPlant, m_tfModel,
                                                                              m_actorModel);
  const int32_t attr = UICommonCfg::GetAttrAddtionTypeByMagicType(static_cast<int32_t>(plant->MagicType));
  const auto row =
      AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(static_cast<ResDef::ActorAttrDataType>(attr));
  UISpriteHelper::SetSprite(m_imgAttrIcon, row ? row->Icon : "");
  UISpriteHelper::SetSprite(m_imgAttrBG, UICommonCfg::GetPlantAttrTabBgImgName(attr));
}
void ThreeStarSelectSkillItem::Choose(bool isChosen) {
  IsShow = isChosen;
  m_goSelectRange->SetActive(isChosen);
}

// --- all of them

void ThreeStarSelectSkillUI::OnCreate() {
  m_pause.Hold();
  SetFit(m_rectContainer, true, 0, true);
  // On a tablet with a notch two rows of cards would reach down to the button.
  constexpr float kTwoRows = 618, kAbove = 444, kBelow = 228;
  // A container 981 high leaves 981 - 444 - 228 = 309, so the cards shrink to 309 / 618 = 0.5.
  // From a height of 1290 on the size stays at 1, as cards are never enlarged.
  const float size = std::min((m_rectContainer->Size().y - kAbove - kBelow) / kTwoRows, 1.0f);
  m_tfSkillNode->Scale = {size, size, 1};
  m_selectTime = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::ThreeStarMultipSelectTime);
  m_lastTimer = EveryReal<&ThreeStarSelectSkillUI::OnSecond>("ThreeStarSelectSkillUI", 1);
}

void ThreeStarSelectSkillUI::InitUI(const BattleCore::RandomBuildNormalData& offer) {
  // Filling the window again for the same offer would clear what the player has already chosen.
  if (offer.GID == m_gid) return;  // an offer is sent again until it is answered
  m_gid = offer.GID;
  // The player takes a few of the skills, or all when there are fewer.
  m_maxSelectCnt = std::min(ParamConfigMgr::Instance().GetIntParam(FuncIdDef::ThreeStarMultipSelectCnt),
                            offer.BuildIDs.Count());
  ShowAll(m_itemList, offer.BuildIDs, m_tfSkillNode, m_itemSkill,
          [&](ThreeStarSelectSkillItem& item, auto& buildID) {
            item.InitSkillItem(buildID);
            item.BindClickEvent<&ThreeStarSelectSkillUI::OnClickItem>(this);
          });
  // ShowChoice comes last, since it counts the items and needs m_maxSelectCnt.
  ShowChapter();
  ShowChoice();
}

// What the chapter changes, and which stars are still to be earned. Bosses have none.
void ThreeStarSelectSkillUI::ShowChapter() {
  const auto chapter = BattleSys::Instance().DataMgr.ChapterCfg;
  const bool isBoss =
      ShownBattle().GetCurBattleLevelLogicType() == BattleCore::BattleLevelLogicType::CrossWorldBossType;
  m_goTopPart->SetActive(chapter && !isBoss);
  if (!chapter) return;
  ShowChapterAttributes(*this, m_attrItemList, chapter->ChapterID, m_tfAttrNode, m_itemAttr);
  // For a boss the config is left null on purpose, so the attributes are still filled but the star
  // conditions are not.
  const auto config = isBoss ? nullptr : ThreeStarCfgMgr::Instance().GetEliteChallengeConfig(chapter->ChapterID);
  if (!config) return;
  ShowAll(m_tipList, config->StarEntryList, m_tfConditionNode, m_itemCondition,
          [&](auto& tip, auto& entry, int32_t star) {
            tip.InitItem(entry, EliteChallengeData().HasStar(chapter->ChapterID, star));
          });
}

int32_t ThreeStarSelectSkillUI::ChosenCount() const {
  return static_cast<int32_t>(std::ranges::count_if(m_itemList, [](const auto& item) { return item->IsShow; }));
}
void ThreeStarSelectSkillUI::OnClickItem(Handle<ThreeStarSelectSkillItem> item) {
  // A chosen skill can always be given back, but a new one is refused when the limit is reached:
  // with a limit of 3 the player has to drop one before he takes a fourth. Once the automatic
  // choice has begun, clicks change nothing.
  if (m_isInAutoClose || (!item->IsShow && ChosenCount() >= m_maxSelectCnt)) return;
  item->Choose(!item->IsShow);
  ShowChoice();
}
void ThreeStarSelectSkillUI::ShowChoice() {
  const int32_t chosen = ChosenCount();
  m_textSelectTip->SetText(G::R(21050002, chosen, m_maxSelectCnt,
                                TimeUtil::GetFormatTime(m_selectTime, FormatTimeType::MinSecType, " : ")));
  // Exactly one of the two is visible: the button when the choice is complete, the other until
  // then.
  m_btnSelect->SetActive(chosen >= m_maxSelectCnt);
  m_goDontSelect->SetActive(chosen < m_maxSelectCnt);
}

// His time stands still while he reads something else, such as that the line is lost.
void ThreeStarSelectSkillUI::OnSecond() {
  if (!UISys::Mgr().IsInReach(ClassName())) return;
  // ShowChoice runs on each tick because the remaining time is part of its text.
  if (--m_selectTime > 0) return ShowChoice();
  // The timer must end here, or the next second would start the automatic choice again.
  EndTimer(m_lastTimer);
  ChooseRest();
}
// Keeps what the player has chosen and fills only the missing places at random from the rest. The
// window stays for another second so that he can see the result before it is sent.
void ThreeStarSelectSkillUI::ChooseRest() {
  constexpr float kShown = 1;
  m_selectTime = 0;
  m_isInAutoClose = true;
  std::vector<Handle<ThreeStarSelectSkillItem>> others;
  std::ranges::copy_if(m_itemList, std::back_inserter(others), [](const auto& item) { return !item->IsShow; });
  for (int32_t missing = m_maxSelectCnt - ChosenCount(); missing > 0 && !others.empty(); --missing) {
    const auto pick = others.begin() + VqZundaUtil::RandomRangeInt(0, static_cast<int32_t>(others.size()));
    (*pick)->Choose(true);
    // A skill that was picked leaves the pool, so it can't be picked twice.
    others.erase(pick);
  }
  ShowChoice();
  AfterReal<&ThreeStarSelectSkillUI::Send>("AutoSelectSkill", kShown);
}

void ThreeStarSelectSkillUI::OnClickSelectBtn() {
  // The choice is checked again at the click, so an incomplete one isn't sent from here.
  if (ChosenCount() >= m_maxSelectCnt) Send();
}
void ThreeStarSelectSkillUI::Send() {
  List<int8_t> places;
  for (size_t i = 0; i < m_itemList.size(); ++i)
    if (m_itemList[i]->IsShow) places.push_back(static_cast<int8_t>(i));
  // Places without a skill are sent as -1; a 0 would take the first skill.
  constexpr int8_t kNone = -1;
  // The answer is filled up to the configured count, not to m_maxSelectCnt, which is smaller when
  // the offer is short. With a count of 3 and an offer of 2 skills, both chosen, the places are 0,
  // 1, -1.
  while (places.Count() < ParamConfigMgr::Instance().GetIntParam(FuncIdDef::ThreeStarMultipSelectCnt))
    places.push_back(kNone);
  ShownBattle().SendThreeStarSelectSkill(m_gid, places);
  Close();
}
