#include "features/battle/pause/pause_window.h"

#include <algorithm>
#include <cmath>

#include "client/battle/control/battle_sys.h"
#include "config/rows/chapter.h"
#include "features/battle/hud/debug_info.h"
#include "features/battle/hud/hud_widgets.h"
#include "features/battle/pause/setting_window.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/tables/level_cfg_mgr.h"
#include "ui/attr/chapter_attr_items.h"
#include "ui/plant_item/comm_head_item.h"
#include "ui/window/ui_sys.h"

void BattlePauseUI::OnCreate() {
  enum Page { Skills, Damage };
  constexpr int32_t kSkills = 20100016, kDamage = 20100017;
  m_pause.Hold();
  m_statData.Refresh(0);
  m_statData.ReCalcAllTotalDamage();
  m_switchPageMgr = MakeRef<SwitchPageMgr>(m_tfTabNode, m_tfActivityNode, this);
  m_switchPageMgr->SetShareParam(0, &m_statData);
  m_switchPageMgr->BindChildPage<BattlePauseSkillPage>(Skills, kSkills);
  m_switchPageMgr->BindChildPage<BattlePauseDamagePage>(Damage, kDamage);
  m_switchPageMgr->CreatTab<SwitchTabItem>(Skills, m_itemTab);
}

void BattlePauseUI::OnClickSettingBtn() { UISys::Mgr().ShowWindow<BattleSettingUI>(); }
void BattlePauseUI::OnClickEndBtn() { GameEvent::Get<IBattleUI>().ShowEndBattleConfirmUI(); }

// For testers: three taps on the title show their numbers, three more hide them.
void BattlePauseUI::OnClickOpenDebugInfoBtn() {
  constexpr int32_t kTaps = 3;
  const bool isOn = ++m_curClickOpenDebugInfoClickCnt / kTaps % 2 == 1;
  if (std::exchange(IsShowDebugInfo, isOn) != isOn)
    GameEvent::Get<IBattleLogicEvent>().OnChangeShowDebugInfoShow();
}

void BattlePauseSkillPage::OnInitData() {
  const auto& stats = *ShareData1<BattleUIStatData*>();
  CreateAttribute();
  m_playerActor = CreateWidgetByPrefab<BattlePauseSkillActorItem>(m_itemActorSkillInfo, m_tfActorSkill);
  m_playerActor->InitGamePlayer(stats.RoleId());
  const std::vector<BattleActorData>& actors = stats.ActorDataList();
  std::vector<BattlePauseSkillData> global, ofHero;
  std::vector<std::vector<BattlePauseSkillData>> ofActors(actors.size());
  for (const BattlePauseSkillData& build : LearnedBuilds(stats)) {
    const BuildOwner owner = OwnerOf(build);
    if (owner.plant == 0) {
      (owner.isHero ? ofHero : global).push_back(build);
      continue;
    }
    const auto actor = std::find_if(actors.begin(), actors.end(),
                                    [&](const BattleActorData& each) { return each.Id == owner.plant; });
    if (actor != actors.end()) ofActors[static_cast<size_t>(actor - actors.begin())].push_back(build);
  }
  m_playerActor->ShowSkills(ofHero);
  ShowAll(m_plantList, actors, m_tfActorSkill, m_itemActorSkillInfo, [&](auto& item, auto& actor, int32_t place) {
    item.Init(actor);
    item.ShowSkills(ofActors[static_cast<size_t>(place)]);
  });
  m_tfGlobalSkill->SetActive(!global.empty());
  ShowAll(m_globalList, global, m_tfGlobalSkill, m_itemSkill, &BattlePauseSkillItem::Init);
}

// What the chapter adds to the damage of elements, the most first.
void BattlePauseSkillPage::CreateAttribute() {
  using Attr = ResDef::ActorAttrDataType;
  const auto chapter = BattleSys::Instance().DataMgr.ShownChapter();
  const auto preview = chapter ? LevelTables().GetChapterPreviewConfig(chapter->ChapterID) : nullptr;
  std::vector<std::pair<Attr, float>> added;
  for (Attr attr : {Attr::PhysicalAtkAddition, Attr::WaterAtkAddition, Attr::FireAtkAddition,
                    Attr::ThunderAtkAddition, Attr::PoisonAtkAddition}) {
    constexpr float kNothing = 1e-5f;
    const float value = preview ? ChapterLimitAttrRateWidget::GetPreviewAttrVal(attr, *preview) : 0;
    if (std::abs(value) > kNothing) added.emplace_back(attr, value);
  }
  std::stable_sort(added.begin(), added.end(), [](auto& a, auto& b) { return a.second > b.second; });
  m_tfLevelAttribute->SetActive(!added.empty());
  ShowAll(m_attributeList, added, m_tfLevelAttribute, m_itemAttribute,
          [&](auto& item, auto& each) { item.InitSimpleData(each.first, each.second); });
}

void BattlePauseDamagePagewActorWidget::BindMemberProperty() {
  m_commHeadItem = CreateWidgetByType<CommHeadItem>(m_tfItem);
}

void BattlePauseDamagePagewActorWidget::RefreshPlayerInfo(const BattleUIStatData& stats) {
  m_textName->SetText(TextConfigMgr::GetText(texts::kHero));
  ShowHeroHead(*m_commHeadItem, stats.RoleId());
  if (const BattleCore::BattlePlayer* player = stats.CurBattlePlayer()) ShowBars(DamageOfHero(*player), stats);
}

void BattlePauseDamagePagewActorWidget::RefreshActorInfo(const BattleActorData& actor,
                                                         const BattleUIStatData& stats) {
  m_textName->SetText(NameOf(actor));
  ShowActorHead(*m_commHeadItem, actor);
  if (const BattleCore::BattlePlayer* player = stats.CurBattlePlayer()) ShowBars(DamageOf(*player, actor), stats);
}

void BattlePauseDamagePagewActorWidget::ShowBars(DamageShare damage, const BattleUIStatData& stats) {
  AdjustIconNum(m_damageList, 2, m_tfDamageLayout, m_itemDamage);
  m_damageList[0]->Refresh(false, damage.other, stats.GetTotalExceptBossDamage());
  m_damageList[1]->Refresh(true, damage.boss, stats.GetTotalBossDamage());
}

void BattlePauseDamagePage::OnInitData() {
  auto& stats = *ShareData1<BattleUIStatData*>();
  stats.SortActorByDamage();
  const std::vector<BattleActorData>& actors = stats.ActorDataList();
  AdjustIconNum(m_actorList, static_cast<int32_t>(actors.size()) + 1, m_tfContent, m_itemActor);
  m_actorList[0]->RefreshPlayerInfo(stats);
  for (size_t i = 0; i < actors.size(); ++i) m_actorList[i + 1]->RefreshActorInfo(actors[i], stats);
}
