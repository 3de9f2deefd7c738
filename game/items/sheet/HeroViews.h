#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <memory>

struct Pet;

/// What the character sheet and the bag of an expedition both show of the hero.
namespace HeroViews {

/// What he wears, in places that are called "0" to "6". A red point marks an empty one for which he has something.
void ShowWorn(NodeRef places, const std::function<bool(int equipType)> &hasPiece);
/// The pet that follows him; null or an empty one for none.
void ShowPet(NodeRef place, const std::shared_ptr<Pet> &pet, bool hasOthers);
/// Bars called "Hp", "Vigor" and "Food".
void ShowVitals(NodeRef list);
/// The sections "Normal", "Top" and "Life".
void ShowAttributes(NodeRef list);

} // namespace HeroViews
