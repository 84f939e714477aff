// Views for elements of skills that do nothing but show or sound.
#pragma once

#include "battle/display/act.h"
#include "client/skillview/skill_caster_visual.h"
#include "client/skillview/skill_effect.h"

using ElementView = std::unique_ptr<SkillElementView>;

// Views of a cast last until they are stopped. Those that wait for events last for a few seconds each time.
ElementView MakeView(const BattleCore::SkillElemEffect& element, GameActor& caster, uint32_t skillId,
                     bool waitsForEvents);
ElementView MakeView(const BattleCore::SkillElemLineEffect& element, GameActor& caster);
ElementView MakeView(const BattleCore::SkillElemSound& element, GameActor& caster, uint32_t skillId,
                     bool waitsForEvents);
ElementView MakeView(const BattleCore::SkillElemHideObj& element, GameActor& caster);
ElementView MakeView(const BattleCore::SkillElemKnockOff& element, GameActor& caster);
ElementView MakeView(const BattleCore::SkillElemBrocast& element);
