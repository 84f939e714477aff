/*
 * Climbs from child to root, putting each name in front; a child that is null or the root itself
 * gives an empty path.
 */
#include "core/util/component_path_helper.h"

std::string ComponentPathHelper::GetChildPath(const Node* root, const Node* child) {
  std::string path;
  for (const Node* node = child; node && node != root; node = node->Parent()) {
    path = path.empty() ? node->Name : node->Name + "/" + path;
  }
  return path;
}
