/*
 * Opens a panel with five planted faults and one sound text, and compares what Blemishes tells of
 * it with what was planted.
 */
#include "engine/ui/Layouts.h"
#include "game/ui/LoadPanel.h"
#include "tests/Game.h"
#include "tests/game/ui/Looks.h"

#include <gmock/gmock.h>

/// A list of a row and a half, and names of which one is longer than its place.
TEST(Readable, TellsWhatCannotBeRead) {
	Game game;
	LoadPanel::ClosePanel("StatementPanel");
	// The name under "UIPanel/" is what AddPanel("Faults") opens below. In "Rows" the second row
	// spans 100 to 200 while the list is 150 high, so the edge runs through the row's middle.
	// "Over" starts 40 units right of "Under" and only 4 higher, so their letters meet.
	Layouts::Define("UIPanel/Faults", R"(<panel>
	<frame width="600" height="500">
		<text name="Pale" color="paper" top="20">Hardly there</text>
		<text name="Dark" top="50">There</text>
		<text name="Under" left="20" bottom="20">One word</text><text name="Over" left="60" bottom="24">Another</text>
		<scroll name="Rows" left="40" width="240" top="90" height="150" gap="0">
			<node name="1" height="100"><text name="Long" width="fill" height="40" wrap="false">A name that is far too long for it</text></node>
			<node name="2" height="100"><text name="Low">Low</text></node>
		</scroll>
		<column name="Names" right="40" top="90" width="200">
			<node name="1" height="40"><text name="Name" width="fill" height="30" least="13" wrap="false">Owl</text></node>
			<node name="2" height="40"><text name="Name" width="fill" height="30" least="13" wrap="false">An owl that has many names</text></node>
			<node name="3" height="40"><text name="Name" width="fill" height="30" least="13" wrap="false">Fox</text></node>
		</column>
	</frame>
</panel>)");
	LoadPanel::AddPanel("Faults");
	Game::Pass(0.2);
	using testing::HasSubstr;
	// Further complaints are allowed, but each of these five needs one of its own. That is why the
	// sound text "Dark" is checked separately below.
	EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans("Faults")),
	            testing::IsSupersetOf({HasSubstr("Pale hardly differs"), HasSubstr("Long is cut at its side"),
	                                   HasSubstr("Low is cut through"), HasSubstr("2/Name has much smaller letters"),
	                                   HasSubstr("Over runs into")}));
	EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans("Faults")), testing::Not(testing::Contains(HasSubstr("Dark"))));
}
