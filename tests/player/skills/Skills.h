#pragma once

#include "engine/scene/Node.h"
#include "game/home/invasion/rules/Lattice.h"
#include "game/items/Items.h"

#include <memory>
#include <optional>
#include <stdexcept>
#include <string>

class Player;
struct Pet;

// What the player can do beside the steps of his class. Each namespace has a file of its name. A function takes one
// step and is called again until the thing is done; one that gives a bool says whether there was a step to take.

/// There is no use in trying that again before tomorrow.
struct EnoughForToday : std::runtime_error {
	using runtime_error::runtime_error;
};

namespace WorldMap {
/// These two give true once he is there: standing on the world map, or at a place with its screen open.
bool Enter(Player &player);
/// `setOut` is the button of that screen which sends him there.
bool Visit(Player &player, int place, const std::string &marker, const std::string &setOut);
/// Goes there rested, and fights.
void Fight(Player &player, int place, const std::string &marker, const std::string &button);
} // namespace WorldMap

namespace Companion {
/// A slot of a scene where he has been: one with a catch, or a free one; nothing when all his snares wait.
std::optional<std::pair<int, size_t>> PlaceForSnare(int onlyScene = 0);
/// The best that he can make of what he has, or else the simplest.
int BestSnare();
/// On that scene, or where there is room.
void SetSnare(Player &player, int snare, int scene = 0);
void AwaitCatch(Player &player);
/// At home, with all that he has for it.
void Strengthen(Player &player, const std::shared_ptr<Pet> &pet);
void AddStar(Player &player, const std::shared_ptr<Pet> &pet);
/// Takes it along, strengthens it and feeds it.
bool LookAfter(Player &player);
} // namespace Companion

namespace Desk {
bool Make(Player &player, ItemKind item);
}

/// A step of that side task.
namespace FirstChain {
constexpr int FirstTask = 10501, LastTask = 10511;
/// Until the hour whose sunlight the console wants; nothing when he needs none.
std::optional<int> HoursToSpare();
void WorkOn(Player &player, int task);
} // namespace FirstChain

namespace SecondChain {
constexpr int FirstTask = 10521, LastTask = 10534;
void WorkOn(Player &player, int task);
} // namespace SecondChain

/// Each solves the puzzle whose screen is open.
namespace Puzzles {
void Console();
void Jigsaw();
void Code();
void Sudoku();
void NumberGate();
/// The small game for a pet that has run from a snare; false when that screen is none that he knows.
bool PlayForPet(const std::string &game);
} // namespace Puzzles

namespace Defence {
constexpr int FirstLevel = 101, SecondLevel = 102;
bool IsWon(int level);
/// The tutorial leads through the first level; for the second he makes and places towers himself.
void Begin(Player &player);
void Hold(Player &player);
/// False as long as he is on his way to the watchtower.
bool EnterYard(Player &player);
void Place(Player &player, int building, Cell site);
void LetThemCome(Player &player);
/// While beasts are in the yard he does nothing else.
bool Watch();
} // namespace Defence

namespace Formation {
/// With the line-up that the open screen proposes, until the fight is settled.
void Fight(Player &player, const std::string &lineUp, const std::string &settlement);
} // namespace Formation

namespace Expedition {
/// Fights, works and takes what opens on a map on which he walks about. False when nothing has opened.
bool Answer(Player &player);
/// Sends him to a thing that stands there. True when something has opened, there or on the way.
bool GoTo(Player &player, NodeRef thing);
/// The same, and answers it. True when something has come of it.
bool Visit(Player &player, NodeRef thing);
} // namespace Expedition

namespace Campaign {
bool IsFirstChapterWon();
void Climb(Player &player);
bool IsCrackWon();
void EnterCrack(Player &player);
} // namespace Campaign

namespace Chart {
void PlaceClues(Player &player);
} // namespace Chart
