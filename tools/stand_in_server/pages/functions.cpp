// What every player finds on his main screen, and what he reads while something is still closed.
#include "base/format.h"
#include "proto/chapter_box.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
constexpr struct {
  uint32_t Function, FromLevel;
} kFunctions[] = {
    {1, 1},    // shop
    {2, 1},    // plants
    {3, 2},    // gear
    {4, 1},    // battles
    {6, 7},    // challenges
    {5, 9},    // the farm
    {8, 11},   // the league
    {217, 2},  // more buttons
};
}  // namespace

void Page_functions(GameServer& server) {
  for (auto [function, fromLevel] : kFunctions) server.OpenFunction(function, fromLevel);
  // One notice can't name all of them.
  server.OnEnter([&server] {
    auto next = server.Functions().begin();
    const auto end = server.Functions().end();
    for (bool isFirst = true; next != end; isFirst = false) {
      Tell<net::CSNotifySysOpenCfg>(server, [&](auto& notify) {
        notify.IsAll = isFirst ? 1 : 0;
        for (; next != end && notify.CfgCnt < notify.CfgList.Max(); ++next) {
          net::CSNotifySysOpenCfgEntry& entry = *notify.CfgList[static_cast<size_t>(notify.CfgCnt++)];
          entry.FuncID = next->first;
          entry.OpenLevel = next->second;
          entry.NotOpenTipsDesc = Format("{0}级开放", next->second);
        }
      });
    }
  });
}

}  // namespace stand_in
