/*
 * The path of a figure is found in steps: first the little model of the worn clothes, then a farm
 * decoration, and at last the NPC that the farm constants name for the body. The public functions
 * differ in where they get clothes, decoration and body, and pass them to the same helpers. An
 * empty string is what sends a helper on to the next step, and it also reaches the caller when no
 * step finds a row.
 */
#include "ui/farm/farm_figure.h"

#include "base/number.h"
#include "config/rows/fashion.h"
#include "config/rows/home_decoration.h"
#include "config/rows/home_farm.h"
#include "config/rows/model.h"
#include "game/farm/home_data_mgr.h"
#include "game/player/current_player.h"
#include "game/player/player_data.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "game/tables/model_config_mgr.h"
#include "proto/farm_state.h"
#include "proto/role.h"

using ResDef::HomeConstantType;

namespace {
constexpr int32_t kMan = ToInt(RoleBodyType::ROLE_BODY_MALE), kWoman = ToInt(RoleBodyType::ROLE_BODY_FEMALE);

// Empty for clothes without a figure of their own.
std::string FigureInClothes(uint32_t clothes, int32_t body) {
  // 0 means no clothes, and is answered without a lookup. A missing fashion or model row ends in
  // the same empty path.
  const auto fashion = clothes == 0 ? nullptr : FashionTables().GetFashionConfig(clothes);
  const auto model = fashion ? ModelConfigMgr::Instance().GetModelConfig(fashion->LittleModelID) : nullptr;
  return model ? FigureOf(model->ModelFile, body) : "";
}

std::string FigureWithLook(int32_t decoration, int32_t body) {
  const auto look = decoration == 0 ? nullptr : HomeTables().GetDecorationConfig(decoration);
  if (look) return FigureOf(look->ModelPath, body);
  // The constant is chosen by the body already, so the NPC's path is returned as it is, without
  // FigureOf. Bodies other than kMan get the woman's NPC.
  const auto constant = body == kMan ? HomeConstantType::FARM_PARAM_TYPE_MALE_NPC_ID
                                     : HomeConstantType::FARM_PARAM_TYPE_FEMALE_NPC_ID;
  const auto npc = HomeTables().GetHomeNPCConfig(static_cast<int32_t>(FarmConstant(constant)));
  return npc ? npc->ModelPath : "";
}

std::string FigureIn(uint32_t clothes, int32_t decoration, int32_t body) {
  std::string path = FigureInClothes(clothes, body);
  return path.empty() ? FigureWithLook(decoration, body) : path;
}

// The decoration type that holds the look of a person. Friends and the player himself are looked
// up with the same type; a constant of 0 falls back to Player.
int32_t LookType() {
  const auto type = static_cast<int32_t>(FarmConstant(HomeConstantType::FARM_PARAM_TYPE_FASHION_DECORATION_ID));
  return type == 0 ? ToInt(HomeDecorationTypeDefine::Player) : type;
}
}  // namespace

std::string FigureOf(std::string path, int32_t body) {
  constexpr std::string_view kOfMen = "nan", kOfWomen = "nv";
  if (body == kMan) return path;
  // Every "nan" is replaced, in folders as well as in the file name. In "a_nan/b_nan" the first is
  // found at 2, which leaves "a_nv/b_nan"; the search goes on from 2, finds the next at 7 and ends
  // with "a_nv/b_nv".
  for (size_t at = path.find(kOfMen); at != path.npos; at = path.find(kOfMen, at)) {
    path.replace(at, kOfMen.size(), kOfWomen);
  }
  return path;
}

std::string FarmFigure(const net::CSFarmFriendPubData& owner) {
  const List<int32_t> looks = HomeData().GetFriendTypeUsingDecorationID(LookType(), owner.RoleID);
  return FigureIn(owner.ClothID, looks.empty() ? 0 : looks.back(), owner.Sex);
}

std::string FarmFigure(const net::CSRoleBaseShowData& player) {
  // Here the decoration comes from the row of the clothes, not from what the player uses on his
  // farm. It counts only if the clothes have no little model.
  const auto clothes = player.ClothID == 0 ? nullptr : FashionTables().GetFashionConfig(player.ClothID);
  return FigureIn(player.ClothID, clothes ? clothes->FarmDecorationID : 0, player.Sex);
}

std::string OwnFarmFigure() {
  if (!CurPlayer()) return "";
  const uint32_t clothes =
      CurPlayer()->FashionData->GetWearingFashionIdByFashionType(ResDef::FashionType::ClothFashionType);
  // OwnFarmLook is asked only if the clothes yield no path, so clothes win over the chosen look.
  const std::string figure = FigureInClothes(clothes, ToInt(CurPlayer()->BodyType));
  return figure.empty() ? OwnFarmLook() : figure;
}
std::string OwnFarmLook() {
  if (!CurPlayer()) return "";
  const List<int32_t>& looks = HomeData().GetTypeUsingDecorationIDList(LookType());
  return FigureWithLook(looks.empty() ? 0 : looks[0], ToInt(CurPlayer()->BodyType));
}

std::string ThiefFigure() {
  const bool isWoman = CurPlayer() && ToInt(CurPlayer()->BodyType) == kWoman;
  // Without a current player the thief is a man.
  return FigureOf(std::string(kHeldThiefFigure), isWoman ? kWoman : kMan);
}
