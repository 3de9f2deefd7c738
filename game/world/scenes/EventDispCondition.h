#pragma once

#include "game/config/CSVRecord.h"
#include "game/items/OperationPlace.h"

#include <string>
#include <vector>

namespace CSV {
class instance_def;
class instance_event_def;
class part_respond_event_def;
class survive_instance_event;
} // namespace CSV

namespace RemakeMap {
/// One condition under which something of the remade world is shown.
struct TypeParaStructure {
	int type = 0;
	float para1 = 0, para2 = 0, para3 = 0, para4 = 0, para5 = 0;
	std::string desc;
};
} // namespace RemakeMap

/// Answers whether a scene, an event or a widget is there now, and whether something may be attacked. A row lists
/// conditions with five parameters each and wants all of them, or with condition type 2 any. A fifth parameter of 2
/// turns a condition round. docs/maps.md lists the kinds.
class EventDispCondition {
public:
	/// With `useCache` a widget that several conditions name is looked at once, until ClearCache.
	static bool IsMeetCondition(int ConditionID, float Para1, float Para2, float Para3, float Para4, float Para5,
	                            OperationPlace operationPlace = OperationPlace::Normal, bool useCache = false);

	static bool SceneIsDisp(const CSV::instance_def &row);
	static bool EventIsDisp(const CSV::instance_event_def &row, OperationPlace operationPlace = OperationPlace::Normal,
	                        bool useCache = false);
	static bool EventIsDisp(const CSV::survive_instance_event &row);
	static bool WidgetIsDisp(const CSV::part_respond_event_def &row,
	                         OperationPlace operationPlace = OperationPlace::Normal, bool useCache = false);

	static bool ConditionIsFinish(CSV::Ints ConditionID, CSV::Ints Para1, CSV::Ints Para2, CSV::Ints Para3,
	                              CSV::Ints Para4, CSV::Ints Para5, int condition_type);
	static bool ConditionIsFinish(const std::vector<RemakeMap::TypeParaStructure> &conditions);

	/// Types 1 to 5 are =, >, <, <= and >=.
	static bool compare(int Types, float para1, float para2);
	/// Types 1 to 3 are =, < and >.
	static bool ComparisonDate(float para1, float para2, float type);
	static void ClearCache();
};
