#pragma once

#include "engine/scene/Node.h"
#include "game/save/Records.h"

#include <functional>
#include <string>
#include <vector>

class MainTaskInfo;
class Player;

// What the player does on evenings after the story. Each namespace has a file of its name. `IsOffered` says whether
// there is something to do now that costs nothing, `Play` takes a step and gives true when a round of it is over, and
// `IsGoalReached` tells whether he has had what a first evening with it should bring.

/// Chooses a card of the day's luck, if it is offered.
void TakeLuck();
/// Closes whatever opens over that screen, until nothing more does. Throws Interrupted when the screen has gone.
void StayOn(const std::string &screen);
/// What has a red dot on that screen, or that part of it.
std::vector<NodeRef> Dotted(const std::string &path);
/// Taps the first of them. False when there is none.
bool TapDot(const std::string &path);
/// Whether a task of a book runs, and he knows what to do for it.
bool CanWorkOn(const MainTaskInfo &task);
/// The first task of a book that he can work on; `isOpen` is asked about its key.
const MainTaskInfo *FirstUnfinished(const RecordMap<MainTaskInfo> &tasks, const std::function<bool(int)> &isOpen = {});

namespace Mountain {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Mountain

namespace Arena {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Arena

namespace WorldBoss {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace WorldBoss

namespace EchoValley {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace EchoValley

namespace CardTable {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace CardTable

namespace LostLand {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace LostLand

namespace HelpersHut {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace HelpersHut

namespace MuseumWork {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace MuseumWork

namespace Raids {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Raids

namespace Islands {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Islands

namespace TileIslands {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace TileIslands

namespace FogCity {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace FogCity

namespace PointsStores {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace PointsStores

namespace Companions {
bool IsOffered();
bool IsUrgent();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Companions

namespace Summit {
bool IsOffered();
bool IsUrgent();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Summit

namespace DailyTasks {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace DailyTasks

namespace Festivals {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Festivals

namespace Training {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Training

namespace Invasions {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Invasions

namespace Crypt {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Crypt

namespace Crack {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Crack

namespace Gear {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Gear

namespace Totems {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Totems

namespace Assassin {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Assassin

namespace Egg {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Egg

namespace SideJobs {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace SideJobs

namespace Outings {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Outings

namespace Causeway {
bool IsOffered();
bool IsUrgent();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Causeway

namespace Volcano {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Volcano

namespace TeamRaids {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace TeamRaids

namespace LostLandFinds {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace LostLandFinds

namespace HedgeMaze {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace HedgeMaze

namespace Trapping {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Trapping

namespace BeyondTheFog {
bool IsOffered();
bool IsUrgent();
bool Play(Player &player);
bool IsGoalReached();
} // namespace BeyondTheFog

namespace OtherIsland {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace OtherIsland

namespace LandAltar {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace LandAltar

namespace Claims {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Claims

namespace Salvaging {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Salvaging

namespace PetHouse {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace PetHouse

namespace Mall {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Mall
