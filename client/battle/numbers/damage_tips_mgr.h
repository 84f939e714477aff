// The numbers that jump out of actors that are hit or healed. Each has a style of the table DamageFontBaseConfig.
#pragma once

#include <string>
#include <vector>

#include "config/rows/effect.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"
#include "engine/scene/node.h"

namespace BattleCore {
struct DamageInfo;
}
class GameActor;
class GameTimer;

class DamageTipsMgr : public Singleton<DamageTipsMgr> {
 public:
  DamageTipsMgr();  // listens to all hits from now on

  void OnEnterBattle();  // reads whether the player wants to see the numbers
  void OnLeaveBattle();
  void SetHidden(bool isHidden) { m_isHide = isHidden; }  // when the player changes that setting in a battle
  // Hides the numbers while the player drags something over a crowd.
  void OnSetAllDamageTipsHide(bool isHide);
  // Shows nothing for a hit without effect, or when too many numbers are shown already.
  void CreateDamageTips(GameActor& actor, const BattleCore::DamageInfo& damage);
  void FreeTipsList();
  bool GmNoDamageTip = false;  // for developers who want to see what is behind the numbers

  // GetAttrID is the row of the style table for such a hit, GetDamageTipsResult its number as text: 1500 is
  // "1.5K". Duels show numbers multiplied by `ratio`.
  static int32_t GetAttrID(const BattleCore::DamageInfo& damage);
  static std::string GetDamageTipsResult(const BattleCore::DamageInfo& damage, float ratio = 1);

 private:
  static constexpr size_t kMaxCount = 100;
  struct DamageTips {
    Handle<Node> go;
    Ptr<const ResDef::DamageFontBaseConfig> style;
    Vec3 moveTo;
    double startTime;
    bool isCrit;

    bool Update(double now, float seconds) const;
  };

  Handle<Node> TakeObject();
  void Show(const DamageTips& tip, GameActor& actor, const BattleCore::DamageInfo& damage) const;
  void Free(Handle<Node> go);
  void OnUpdate();

  ResDictionary<int32_t, ResDef::DamageFontBaseConfig> m_styles;
  std::vector<DamageTips> m_damageTips;
  std::vector<Handle<Node>> m_idle;
  Handle<GameTimer> m_updateTimer;
  bool m_isHide = true;   // the player doesn't want numbers, or there is no battle
  bool m_isAway = false;  // hidden during a drag
};
