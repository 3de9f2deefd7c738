#pragma once

#include "game/home/invasion/rules/Lattice.h"

#include <map>
#include <ostream>

/// How a player might hold a level of the invasion with what the earlier ones gave. Nothing is trained, and no skill is
/// learned.
namespace DefencePlans {

enum Buildings {
	Wall = 2101,
	Tower = 2200,
	BetterTower,
	StoneWall = 2301,
	Ballista = 3201,
	Lamp = 3301,
	Spikes = 4101,
	Net = 5101,
	Frost = 5201,
	Keg = 6101
};

struct Defence {
	int level;
	std::map<int, Cells> buildings;
	Cells dog;
};
inline void PrintTo(const Defence &defence, std::ostream *out) { *out << defence.level; }

/// For the last level of the first map, which also holds those of the festivals.
inline const std::map<int, Cells> Yard{{Tower, {{23, 21}, {23, 16}, {16, 17}, {20, 22}}},
                                       {BetterTower, {{21, 15}}},
                                       {Lamp, {{20, 17}}},
                                       {Net, {{25, 18}, {14, 16}}}};

inline const Defence Plans[] = {
    {101, {{Tower, {{23, 21}}}}, {}},
    {102, {{Tower, {{23, 21}, {23, 16}}}, {Wall, {{24, 17}, {24, 18}, {24, 19}}}}, {{21, 16}}},
    {103, {{Tower, {{23, 21}, {23, 16}, {16, 17}}}, {Spikes, {{23, 18}, {24, 18}, {19, 18}, {19, 17}}}}, {{21, 17}}},
    {104,
     {{Tower, {{32, 15}, {23, 21}, {23, 16}, {16, 18}}}, {Spikes, {{23, 18}, {19, 18}}}, {Net, {{31, 18}, {14, 17}}}},
     {{21, 17}}},
    {105, Yard, {{22, 17}}},
    {201,
     {{Tower, {{24, 19}, {31, 19}, {22, 15}, {32, 15}}},
      {BetterTower, {{27, 15}}},
      {Lamp, {{26, 19}}},
      {Ballista, {{27, 14}}},
      {Keg, {{21, 17}, {34, 16}}}},
     {{28, 16}}},
    {202,
     {{Tower, {{24, 19}, {31, 19}, {22, 15}, {32, 15}}},
      {BetterTower, {{27, 15}, {29, 21}}},
      {Lamp, {{25, 21}}},
      {Ballista, {{26, 17}}},
      {Frost, {{27, 21}}}},
     {{28, 16}}},
    {203,
     {{Tower, {{24, 19}, {31, 19}, {22, 15}, {32, 15}}},
      {BetterTower, {{27, 15}, {29, 21}}},
      {Lamp, {{25, 21}}},
      {Ballista, {{26, 17}, {30, 18}}},
      {Frost, {{28, 17}}},
      {StoneWall, {{26, 20}, {27, 20}, {28, 20}, {29, 20}}}},
     {{29, 17}}},
    {1001, Yard, {{22, 17}}},
    {1011, Yard, {{22, 17}}},
    {1021, Yard, {{22, 17}}},
    {1031, Yard, {{22, 17}}},
};

} // namespace DefencePlans
