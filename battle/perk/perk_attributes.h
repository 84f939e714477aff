// What perks about attributes share. A library of attributes counts for all skills of an actor.
#pragma once

#include "battle/config/attr.h"
#include "battle/config/res_dictionary.h"

namespace BattleCore {

class ActorEntity;
class SkillAttrCmpt;

using AttrLibrary = RowList<CommAttrLibConfig>;

void AddLibrary(SkillAttrCmpt& attr, const AttrLibrary& library);
void RemoveLibrary(SkillAttrCmpt& attr, const AttrLibrary& library);
// Gives an actor a buff that counts as its own. Does nothing for id 0.
void AddOwnBuff(ActorEntity& actor, int32_t buffId);

}  // namespace BattleCore
