#pragma once

#include "game/items/Items.h"

#include <functional>

class MainTaskInfo;
namespace CSV {
class device_make;
class instance_event_def;
class work_desk_def;
} // namespace CSV

/// What a player who has read the screens knows and reckons. It looks at the game and changes nothing.
namespace Judgement {

constexpr ItemKind RawMeat{PropType::Food, 3}, RawFish{PropType::Food, 4}, RoastMeat{PropType::Food, 5},
    GrilledFish{PropType::Food, 6};

const MainTaskInfo &StoryTask();
bool IsStoryPast(int task);
int Owned(ItemKind item);
/// The share of health, vigour or food that is left (see Attributes).
double Share(int attribute);

/// Places in the backpack; -1 for none.
int PlaceInBag(ItemKind item);
int FirstInBag(int type);
int BetterGear();
int BestMeal();
int BestMedicine();
int BestToSell();

/// The health that one such fight or piece of work will cost, about.
double CostOf(const CSV::instance_event_def &event);
/// Whether its herd is to be seen at this hour, on a scene that is open.
bool IsThere(const CSV::instance_event_def &event);
/// Where an item is got with the least trouble now; null when nowhere.
const CSV::instance_event_def *SourceOf(const std::function<bool(ItemKind)> &isWanted, bool mayMakeTool);
/// The least trouble among the fights, or the work of a kind, that are there now.
const CSV::instance_event_def *EasiestOf(int eventKind);
/// Null when it is not made, or not yet.
const CSV::device_make *RecipeOf(ItemKind item);
const CSV::work_desk_def *DeskRecipeOf(ItemKind item);
/// Food that does no harm.
bool IsWholesome(ItemKind item);
int FoodInBag();

} // namespace Judgement
