/*
 * Keeps the slot table through which handles find objects, and frees destroyed objects in rounds.
 * A handle stores a slot and its generation, and giving the slot back raises the generation, so
 * older handles stop matching even when the slot is reused. Destroy does this at once, while
 * Retire leaves it to FreeDestroyed; both queue the object in the graveyard for deletion.
 */
#include "base/object.h"

#include <utility>
#include <vector>

#include "base/routine.h"

namespace object_table {
namespace {
// The table of all objects. It is no vector, so that `slots` is valid before main and after static destructors.
Slot first[1] = {{nullptr, 0}};
uint32_t capacity = 1;
uint32_t used = 1;
// Never deleted, so that objects which die during static destruction can still return their slot.
std::vector<uint32_t>& FreeSlots() {
  static auto* list = new std::vector<uint32_t>;
  return *list;
}

uint32_t Take(Object* object) {
  std::vector<uint32_t>& freeSlots = FreeSlots();
  uint32_t slot;
  if (!freeSlots.empty()) {
    slot = freeSlots.back();
    freeSlots.pop_back();
  } else {
    if (used == capacity) {
      uint32_t larger = capacity < 1024 ? 1024 : capacity * 2;
      Slot* grown = new Slot[larger]{};
      for (uint32_t i = 0; i < used; ++i) grown[i] = slots[i];
      // The first table is a static array and must not be deleted.
      if (slots != first) delete[] slots;
      slots = grown;
      capacity = larger;
    }
    slot = used++;
    slots[slot].generation = 1;
  }
  slots[slot].object = object;
  return slot;
}

void GiveBack(uint32_t slot) {
  slots[slot].object = nullptr;
  ++slots[slot].generation;
  FreeSlots().push_back(slot);
}
}  // namespace

Slot* slots = first;
}  // namespace object_table

namespace {
int32_t lastInstanceId = 0;
size_t liveObjects = 0;

std::vector<Object*>& Graveyard() {
  static auto* list = new std::vector<Object*>;
  return *list;
}
}  // namespace

Object::Object() : m_instanceId(++lastInstanceId), m_slot(object_table::Take(this)) {
  m_generation = object_table::slots[m_slot].generation;
  ++liveObjects;
}

Object::~Object() {
  // True for an object that ends without Destroy, such as a local one; a second GiveBack would
  // list the slot twice as free.
  if (object_table::slots[m_slot].generation == m_generation) object_table::GiveBack(m_slot);
  --liveObjects;
}

void Destroy(Object* object) {
  if (!object || object->m_dying) return;
  Retire(object);
  object_table::GiveBack(object->m_slot);
}

void Retire(Object* object) {
  if (!object || object->m_dying) return;
  // Set before OnDestroyed, so that a nested Destroy of this object returns at once.
  object->m_dying = true;
  object->OnDestroyed();
  Graveyard().push_back(object);
}

void FreeDestroyed() {
  // Destructors and routines may destroy further objects: those are freed in the next round.
  while (!Graveyard().empty()) {
    const std::vector<Object*> round = std::exchange(Graveyard(), {});
    for (const Object* object : round) {
      if (object_table::slots[object->m_slot].generation == object->m_generation)
        object_table::GiveBack(object->m_slot);
    }
    StopOwnerlessRoutines();
    for (Object* object : round) delete object;
  }
}

size_t LiveObjectCount() { return liveObjects; }
