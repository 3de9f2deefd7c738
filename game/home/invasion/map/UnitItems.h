#pragma once

#include "engine/scene/Node.h"

struct DefenseBuild;
struct HomeBuildInfo;
struct MonsterInfo;
struct Pet;

/// Makes the items that stand on the invasion's map, from the templates of its screen: picture, bar and place, and what
/// a tap on them does. In a run they get their behaviour on top.
namespace UnitItems {

NodeRef Add(NodeRef list, std::string name, const std::shared_ptr<DefenseBuild> &build);
NodeRef Add(NodeRef list, std::string name, const std::shared_ptr<HomeBuildInfo> &build);
NodeRef Add(NodeRef list, std::string name, const std::shared_ptr<Pet> &pet);
NodeRef Add(NodeRef list, std::string name, const MonsterInfo &monster);

/// Only the picture, for things that are not placed yet.
void ShowBuilding(Node &item, int BuildID);
void ShowPet(Node &item, const Pet &pet);
/// In which a pet's picture is drawn while nothing marks it.
Color ColourOf(const Pet &pet);

} // namespace UnitItems
