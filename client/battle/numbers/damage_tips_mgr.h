// The numbers that jump out of those who are hit or healed. Each has a style of the table DamageFontBaseConfig.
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
  DamageTipsMgr();  // hears of all hits from then on

  void OnEnterBattle();  // asks whether the player wants to see them
  void OnLeaveBattle();
  void SetHidden(bool isHidden) { m_isHide = isHidden; }  // he changes his mind in a battle
  // While he drags over a crowd.
  void OnSetAllDamageTipsHide(bool isHide);
  // Nothing for a hit without any effect, and while too many are shown.
  void CreateDamageTips(GameActor& actor, const BattleCore::DamageInfo& damage);
  void FreeTipsList();
  bool GmNoDamageTip = false;  // a developer wants to see what is behind

  // The row of the style table for such a hit, and its number as text: 1500 is "1.5K". Duels
  // show it multiplied.
  static int32_t GetAttrID(const BattleCore::DamageInfo& damage);
  static std::string GetDamageTipsResult(const BattleCore::DamageInfo& damage, float ratio = 1);

 private:
  static constexpr size_t kMaxCount = 100;
  struct DamageTips {
    Handle<Node> go;
    Ptr<const ResDef::DamageFontBaseConfig> style;
    Vec3 moveTo;
    float startTime;
    bool isCrit;

    bool Update(float now, float seconds) const;
  };

  Handle<Node> TakeObject();
  void Show(const DamageTips& tip, GameActor& actor, const BattleCore::DamageInfo& damage) const;
  void Free(Handle<Node> go);
  void OnUpdate();

  ResDictionary<int32_t, ResDef::DamageFontBaseConfig> m_styles;
  std::vector<DamageTips> m_damageTips;
  std::vector<Handle<Node>> m_idle;
  Handle<GameTimer> m_updateTimer;
  bool m_isHide = true;   // the player doesn't want them, or there is no battle
  bool m_isAway = false;  // hidden for a moment
};
