#include "client/walk/walker.h"
#include "config/rows/plant.h"
#include "core/time/game_time.h"
#include "engine/ui/image.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/player/plants/plant_net_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr int32_t kTomato = 104, kMarigold = 201, kMushroom = 105;

Ref<PlantData> Plant(int32_t id) { return CurPlayer()->PlantDataMgr->GetPlantData(id); }

// The icon with that picture, among all icons below the node.
Node* Shows(Node& root, std::string_view picture) {
  const Image* image = root.Get<Image>();
  if (image && image->Shows.Name() == picture && root.Active()) return &root;
  for (Node* child : root.Children()) {
    if (Node* found = Shows(*child, picture)) return found;
  }
  return nullptr;
}

// Closes a window that celebrates, which takes no tap in its first second.
bool Celebrate(Walker& player, std::string_view window, std::string_view button) {
  if (!player.Until([&] { return Walker::IsOpen(window); })) return false;
  const double from = GameTime::time;
  return player.Until([&] { return GameTime::time > from + 1.1f; }) && player.Tap(button);
}

// The tomato gets all levels that its first star allows: two skills come, and the hybrid that needed them.
bool LevelUp(Walker& player) {
  if (!player.TapText("GameMainUI", Plant(kTomato)->PlantCfg->Name)) return false;
  if (!player.Tap(
          "PlantFosterMainUI/m_rectContainer/Case/m_tfPageNode/PlantUpLvPage/m_goLvUp/m_goCost/m_btnUpLv5"))
    return false;
  if (!Celebrate(player, "HybridPlantUnlockUI", "HybridPlantUnlockUI/m_btnClose")) return false;
  for (int32_t skill = 0; skill < 2; ++skill) {
    if (!Celebrate(player, "PlantSkillUnLockUI", "PlantSkillUnLockUI/Panel/m_btnClose")) return false;
  }
  player.Say("The tomato has level {0} and two skills; the marigold has been bred.", Plant(kTomato)->PlantLevel);
  return Plant(kMarigold)->IsActive;
}

// A star makes the tomato's hybrid stronger, too.
bool AddStar(Walker& player) {
  constexpr int32_t kAttack = 1;
  float before = Plant(kMarigold)->GetAttrValue(kAttack);
  const std::string page = "PlantFosterMainUI/m_rectContainer/Case/m_tfPageNode/";
  return player.Tap(page + "PlantUpLvPage/m_goLvUp/m_goNeedStar/m_btnToStar") &&
         player.Tap(page + "PlantUpStarPage/m_goStarUp/m_goCost/m_btnUpLv") &&
         player.Until([] { return Plant(kTomato)->PlantStar == 1; }) &&
         player.Until([&] { return Plant(kMarigold)->GetAttrValue(kAttack) > before; }) &&
         player.Tap("PlantFosterMainUI/m_rectContainer/m_btnClose");
}

// The first pieces of a new plant come like any goods; the player raises it as far as they go.
bool LevelAsFarAsItGoes(Walker& player) {
  constexpr int32_t kAsked = 5, kReached = 2;
  for (const char* line : {"addplant 105 0", "additem 2105 3"}) QexUtil::ExcuteGM(line);
  if (!player.Until([] { return Plant(kMushroom)->IsActive && Plant(kMushroom)->ChipNum == 3; })) return false;
  PlantNetMgr::Instance().SendLvUpPlantReq(kMushroom, 1, kAsked);
  return player.Until([] { return Plant(kMushroom)->PlantLevel == kReached; });
}

// The new plant takes the free place of the line-up, and the server keeps that.
bool LineUp(Walker& player) {
  constexpr int32_t kSaved = 21001020;
  const std::string page = "EmbattleUI/m_rectContainer/m_tfPageNode/EmbattlePlantPage/";
  if (!player.TapText("GameMainUI", "布阵") || !player.Until([] { return Walker::IsOpen("EmbattleUI"); }))
    return false;
  Node* list = UISys::Mgr().GetUIWindowByType("EmbattleUI")->m_go->FindBelow("m_scrollPlant");
  Node* mushroom = Shows(*list, "mushroom");
  if (!mushroom || !player.Tap(*mushroom->Parent()->Parent()) || !player.Tap(page + "m_btnSavePlantGroup"))
    return false;
  auto fights = [] { return CurPlayer()->PlantDataMgr->GetFightPlanData(1)->PlantIDList.Contains(kMushroom); };
  return player.Read(G::R(kSaved)) && player.Until(fights) && player.Tap("EmbattleUI/m_rectContainer/m_btnClose");
}
}  // namespace

// A plant gets levels and a star, a hybrid comes, and a new plant joins the line-up.
bool Walk_plants(Walker& player) {
  using enum ResDef::FuncType;
  if (!player.TapMain(FUNC_TYPE_PLANT) || !LevelUp(player) || !AddStar(player)) return false;
  if (!LevelAsFarAsItGoes(player) || !LineUp(player)) return false;
  player.Say("It has a star, too; five plants fight.");
  return player.TapMain(FUNC_TYPE_FIGHT);
}
