#include "client/actor/plant_intg_info.h"

#include "base/format.h"
#include "battle/actor/plant_entity.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "client/effect/merge_moment.h"
#include "core/resources/vq_resources.h"
#include "engine/ui/sprite.h"
#include "engine/ui/text.h"
#include "game/save/save_records.h"
#include "game/text/param_config_mgr.h"

using namespace BattleCore;

namespace {

constexpr int32_t kMostPlates = 7;
const Vec3 kMiddle{0, 0, 0.45f}, kFlat{90, 0, 0};

float Param(::FuncIdDef id) { return ParamConfigMgr::Instance().GetFloatParam(id); }

// Hybrids go on where their parts end.
int32_t ShownLevel(const PlantEntity& plant) {
  const bool isHybrid = plant.PlantType() == BattlePlantType::HYBRID_PLANT_TYPE;
  return plant.MergeLv() + (isHybrid ? static_cast<int32_t>(Param(::FuncIdDef::BattleMaxMergeLv)) : 0);
}

// At the end of the lowest row of its cells.
float RightEdge(GridGraphData& shape, float cell) {
  int32_t filled = 0;
  for (int32_t x = 0; x < shape.W; ++x) {
    if (shape.CheckIsFill(x, 0)) filled = x + 1;
  }
  return cell * (static_cast<float>(filled) - static_cast<float>(shape.W) / 2);
}

}  // namespace

void PlantIntgInfo::Awake() {
  auto& plant = static_cast<PlantEntity&>(Entity());
  const auto& settings = ClientSaveData::Instance().GetSaveData<SystemSaveData>();
  const bool isHidden = ClientSaveDataHelper::GetSettingVal(settings, SystemSaveData::battlePlantComposeLvOff) > 0;
  if (isHidden || plant.PlantType() == BattlePlantType::UNIVERSAL_PLANT_TYPE) return;
  const Handle<Node> info = VqResources::AllocGameObject("Model/Plant/PlantIntgInfo", &Actor().DisplayRoot());
  if (!info) return;
  info->SetPosition(
      {RightEdge(plant.GraphData(), plant.Context().logic->GetMapInfo().GetGridSize().x.AsFloat()), 0, 0});
  const int32_t level = ShownLevel(plant);
  m_mergeLvIcon = info->Find("MegeLvicon");
  m_mergeLvIcon->Find("Plate")->Get<Sprite>()->SetSprite(Format("level_{0}", std::min(level, kMostPlates)));
  m_mergeLvIcon->FindBelow("m_text")->Get<Text>()->SetText(std::to_string(level));
}

void PlantIntgInfo::ShowMergeSuccEffect() {
  if (!m_light) {
    m_light = new Node("Light", &Actor().DisplayRoot());
    m_light->SetPosition(kMiddle);
    m_light->Rotation = Quat::FromEuler(kFlat);
  }
  MergeMoment{.Figure = Actor().Model().GetNode(), .Mark = m_mergeLvIcon, .Light = m_light}.Play();
}
