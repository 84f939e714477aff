// A row of stars, as plants, pets and weapons have them: all stars of a quality look alike, and the next quality
// begins with one again.
//
//   ShowStars(*this, m_starItemList, m_tfStarNode, plant->PlantStar);
#pragma once

#include "ui/plant_item/star_item.h"

enum class StarRow {
  Lit,         // as many as are lit; the row is hidden without any
  AtLeastOne,  // the same, but a grey one before the first: beside the next stars
  Five,        // always five, those that aren't lit in grey
};

// None for a star that no table has.
void ShowStars(UIWindowBase& owner, std::vector<Handle<StarItem>>& stars, Handle<Node> row, uint32_t star,
               StarRow shown = StarRow::Lit);
