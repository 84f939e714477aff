#include "client/guide/guide_targets.h"

#include <map>

namespace {
std::map<ForceGuideTriggerType, FindGuideTarget>& Targets() {
  static auto* targets = new std::map<ForceGuideTriggerType, FindGuideTarget>;
  return *targets;
}
}  // namespace

void AddGuideTarget(ForceGuideTriggerType trigger, FindGuideTarget find) { Targets()[trigger] = std::move(find); }

Handle<Node> GuideTarget(ForceGuideTriggerType trigger, const std::string& param) {
  auto found = Targets().find(trigger);
  return found != Targets().end() ? found->second(param) : nullptr;
}
