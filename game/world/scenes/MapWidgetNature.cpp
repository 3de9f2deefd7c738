/*
 * Stores whether a map widget is in use and tells the statistics when it is set to true while the
 * world's clock runs. The flag is stored before the conditions are tested, so it holds even when
 * nothing is reported. The old value is not compared: setting true twice reports twice.
 */
#include "game/world/scenes/MapWidgetNature.h"

#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/instance_def.h"
#include "tables/part_respond_event_def.h"

/// A text in its first language.
static std::string_view First(std::string_view text) { return text.substr(0, text.find('#')); }

void MapWidgetNature::SetIsUse(bool use) {
	isUse = use;
	if (!use || !*TimeSchedule::Me || !TimeSchedule::Me->TimeIsRun) return;
	auto widget = CSV::part_respond_event_def::Find(ID);
	if (!widget) return;
	// Widgets with these ids are reported under this fixed key and, if their map has a row, under
	// its name as well.
	if (ID >= 500001 && ID <= 500024)
		TalkingDataMoudle::GameMonitorByKeyValuePair("火山岛", "完成元件_" + DescFormat::GetDesc(widget->name()), "*");
	if (auto map = CSV::instance_def::Find(widget->instance_id()))
		TalkingDataMoudle::GameMonitorByKeyValuePair(First(map->instance_name()),
		                                             std::string(First(widget->name())) + "_" + AsText(ID), "*");
}
