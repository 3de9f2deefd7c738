/*
 * Checks which events a widget reports when SetIsUse is called. Two tables are cut down to a few
 * rows, a listener joins each event into one string, and each case compares that string after a
 * new widget has been set.
 */
#include "game/world/scenes/MapWidgetNature.h"
#include "engine/scene/Node.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/instance_def.h"
#include "tables/part_respond_event_def.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

TEST(MapWidgetNature, ItsUseIsReportedWhileTheWorldRuns) {
	OnlyRows maps(CSV::instance_def::ms_table,
	              R"([{"id": 1001, "instance_name": {"zh": "河滩", "en": "River bank"}}])");
	// Row 71 points to instance 9, which the other table lacks, and id 72 has no row at all. Both
	// still change their state, but nothing may be reported.
	OnlyRows widgets(CSV::part_respond_event_def::ms_table, R"([
		{"id": 70, "name": {"zh": "枯树", "en": "Dead tree"}, "instance_id": 1001},
		{"id": 71, "name": "藤蔓", "instance_id": 9},
		{"id": 500001, "name": {"zh": "石门", "en": "Stone gate"}, "instance_id": 1001}
	])");
	const struct {
		int id;
		bool runs, use;
		const char *reported;
	} Cases[] = {
	    {70, true, true, "河滩:枯树_70:* "},
	    {70, false, true, ""},
	    {70, true, false, ""},
	    {71, true, true, ""},
	    {72, true, true, ""},
	    {500001, true, true, "火山岛:完成元件_石门:* 河滩:石门_500001:* "},
	};
	TimeSchedule clock;
	TimeSchedule::Me = &clock;
	std::string reported;
	TalkingDataMoudle::Events->Add([&](auto &event) {
		reported.append(event.name).append(":").append(event.Action()).append(":").append(event.Label()).append(" ");
	});
	for (auto &expected : Cases) {
		// The listener stays for the whole test, so the text of the case before has to go.
		reported.clear();
		clock.TimeIsRun = expected.runs;
		MapWidgetNature widget;
		widget.ID = expected.id;
		widget.SetIsUse(expected.use);
		EXPECT_EQ(widget.IsUse(), expected.use);
		EXPECT_EQ(reported, expected.reported) << expected.id;
	}
	ResetGlobals();
}
