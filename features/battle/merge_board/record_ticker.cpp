#include "features/battle/merge_board/record_ticker.h"

#include <algorithm>

#include "battle/entity/visual_records.h"
#include "battle/perk/game_play_skill_type.h"
#include "client/battle/core/battle_core_sys.h"
#include "config/rows/plant.h"
#include "config/rows/reward_task.h"
#include "core/time/game_time.h"
#include "engine/ui/text.h"
#include "game/event/IBattleUI.h"
#include "game/tables/battle_config_managers.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

using Perk = BattleCore::GamePlaySkillFuncType;

namespace {

// Name and colour of a plant; empty for an unknown one.
struct Named {
  std::string colour, name;
  explicit Named(int32_t plantId) {
    const auto plant = PlantTables().GetPlantConfig(plantId);
    if (!plant) return;
    colour = UICommonCfg::GetQualityLightColorText(static_cast<int32_t>(plant->Quality));
    name = plant->Name;
  }
  explicit operator bool() const { return !name.empty(); }
};

}  // namespace

void RecordTicker::RegisterEvent() {
  using UI = IBattleUI_Event;
  AddUIEvent<&RecordTicker::OnWishRecordChg>(UI::OnWishRecordChg);
  AddUIEvent<&RecordTicker::OnGPSKillUpPlantLv>(UI::OnGPSKillUpPlantLv);
  AddUIEvent<&RecordTicker::OnGPSKillMutliUpPlantLv>(UI::OnGPSKillMutliUpPlantLv);
  AddUIEvent<&RecordTicker::OnGPSKillChgPlantRefreshLv>(UI::OnGPSKillChgPlantRefreshLv);
  AddUIEvent<&RecordTicker::OnGPSkillRandomKeepHybrid>(UI::OnGPSkillRandomKeepHybrid);
  AddUIEvent<&RecordTicker::OnGPSKillCommReport>(UI::OnGPSKillCommReport);
}

// Usually the ticker stands beside the clock of the preparation. Where a mode has something else there, or no
// clock, it has another place. In towers that ends before the button that begins a wave, and four lines fit above
// the spells.
void RecordTicker::OnCreate() {
  using Mode = BattleCore::BattleLevelLogicType;
  constexpr struct {
    Mode In;
    Vec2 At, Size;
  } kPlaces[] = {{Mode::ElementTowerType, {-370, 231}, {230, 120}},
                 {Mode::ThreeStarType, {-262, 205}, {330, 130}},
                 {Mode::WorldBossType, {82, 425}, {280, 200}},
                 {Mode::CrossWorldBossType, {82, 425}, {280, 200}}};
  const Mode mode = ShownBattle().GetCurBattleLevelLogicType();
  const auto* place = std::ranges::find(kPlaces, mode, [](const auto& each) { return each.In; });
  if (place != std::end(kPlaces)) {
    m_go->SetPosition({place->At.x, place->At.y, 0});
    m_go->GetRect()->SizeDelta = place->Size;
  }
  if (mode == Mode::ElementTowerType) m_go->Get<Text>()->Place = TextPlace::Top;

  // The clock hangs from the screen's top, while the board stands at its bottom.
  constexpr float kDesignHeight = 1334;
  constexpr Mode kOnTheBoard[] = {Mode::ElementTowerType, Mode::ThreeStarType, Mode::TeamworkType,
                                  Mode::TeamHellType};
  if (std::ranges::find(kOnTheBoard, mode) == std::end(kOnTheBoard))
    m_go->GetRect()->Anchored.y += UISys::Mgr().GetCanvasWidthAndHeight().y - kDesignHeight;
}

void RecordTicker::Show() {
  std::string all;
  for (const std::string& line : m_lines) all += line + "\n";
  m_go->Get<Text>()->SetText(all);
}

void RecordTicker::Add(std::string line) {
  m_lines.push_back(std::move(line));
  Show();
  if (m_nextDelRecordTime <= 0) {
    m_nextDelRecordTime = GameTime::time + ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::WishRecordDelTime);
  }
}

// When many lines wait, each stays for a shorter time.
void RecordTicker::OnUpdate() {
  constexpr size_t kFew = 3;
  constexpr float kFast = 1;
  if (m_lines.empty() || GameTime::time <= m_nextDelRecordTime) return;
  m_lines.pop_front();
  Show();
  const float wait =
      m_lines.size() > kFew ? kFast : ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::WishRecordDelTime);
  m_nextDelRecordTime = m_lines.empty() ? 0 : GameTime::time + wait;
}

// The line comes with a line break at its end.
void RecordTicker::OnWishRecordChg(const std::string& line) {
  if (!line.empty()) Add(line.ends_with('\n') ? line.substr(0, line.size() - 1) : line);
}

void RecordTicker::OnGPSKillUpPlantLv(const BattleCore::GPSkillUpPlantLvParam* report) {
  constexpr int32_t kByMerge = 21180039, kRisen = 20100030;
  const bool isByMerge = report->GPSKillFuncType == Perk::GPSF_MergeRandomPlantLevelUp;
  const Named from(report->fromData.PlantId);
  for (const BattleCore::RandomPlantUpLvData& risen : report->DataList) {
    const Named plant(risen.PlantId);
    if (!plant || (isByMerge && !from)) continue;
    Add(isByMerge
            ? G::R(kByMerge, from.colour, from.name, report->fromData.UpLv, plant.colour, plant.name, risen.OldLv)
            : G::R(kRisen, plant.colour, plant.name, risen.OldLv, risen.OldLv + risen.UpLv));
  }
}

void RecordTicker::OnGPSKillMutliUpPlantLv(const BattleCore::GPSkillMultiUpPlantLvParam* report) {
  constexpr int32_t kRisen = 21108048;
  if (const Named plant{report->PlantId}) Add(G::R(kRisen, plant.colour, plant.name));
}

void RecordTicker::OnGPSKillChgPlantRefreshLv(const BattleCore::GPSkillChangPlantRefreshLv* report) {
  constexpr int32_t kUniversal = 21180019, kOfferedHigher = 21110008;
  const Named plant{report->PlantId};
  if (!plant) return;
  if (report->GPSKillFuncType == Perk::GPSF_RandomPlantToUniversalPlant) {
    Add(G::R(kUniversal, plant.colour, plant.name, report->Lv));
  } else if (report->GPSKillFuncType == Perk::GPSF_ChangeSpecifiedPlantRefreshLvByCnt) {
    Add(G::R(kOfferedHigher, plant.colour, plant.name, report->Lv));
  }
}

void RecordTicker::OnGPSkillRandomKeepHybrid(const BattleCore::GPSkillKeepHybridParam* report) {
  constexpr int32_t kKept = 21003011;
  if (const Named plant{report->ItemId}) Add(G::R(kKept, plant.colour, plant.name, report->MergeLv));
}

void RecordTicker::OnGPSKillCommReport(const BattleCore::GPSkillCommReportParam* report) {
  constexpr int32_t kChipsBack = 21170050, kManaBack = 21170051, kFreeRefresh = 21180020, kNewTask = 21190001;
  switch (report->GPSKillFuncType) {
    case Perk::GPSF_WishRateReturnChip: return Add(G::R(kChipsBack, report->iParam1));
    case Perk::GPSF_RunAoShuSkillRateReturnMP: return Add(G::R(kManaBack, report->iParam1));
    case Perk::GPSF_RefreshFreeProbability: return Add(TextConfigMgr::GetText(kFreeRefresh));
    case Perk::GPSF_RandomGenRewardTask:
      if (const auto task = RewardTaskConfigMgr::Instance().GetRewardTaskConfig(report->iParam1)) {
        Add(G::R(kNewTask, task->RewardDesc));
      }
      return;
    default: return;
  }
}
