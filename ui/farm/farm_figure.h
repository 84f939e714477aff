// How people look on farms: the path of a figure, for FarmWalker::Wear or CreateWidgetByResPath<UISpineWidget>.
// Clothes with a small figure of their own come before the look that was chosen for the farm. Empty: none.
#pragma once

#include <string>

namespace net {
struct CSFarmFriendPubData;
struct CSRoleBaseShowData;
}  // namespace net

std::string FarmFigure(const net::CSFarmFriendPubData& owner);
std::string FarmFigure(const net::CSRoleBaseShowData& player);  // away from his farm: in his clothes
std::string OwnFarmFigure();
std::string OwnFarmLook();  // the one that he has chosen, whatever he wears
std::string ThiefFigure();  // the player as a thief

// A path of the tables names the figure of a man; women have one beside it.
std::string FigureOf(std::string path, int32_t body);  // RoleBodyType

// Thieves whom a dog holds: nobody knows who they are.
inline constexpr std::string_view kHeldThiefFigure = "UiSpineModel/Home_lihui/nc_xiaotou_nan/nc_xiaotou_nan";

// Who guards a farm unless the tables say something else.
inline constexpr std::string_view kGuardDogFigure = "UiSpineModel/Home_lihui/nc_keji/nc_keji";
