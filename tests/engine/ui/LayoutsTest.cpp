/*
 * Turns small layouts, written as XML in the tests, into node trees and checks the nodes, their
 * components and the complaints that come out. A layout goes through Open of ScreenTest, which
 * defines it, makes the panel and runs one frame; theme.xml is defined before that, because the
 * looks of the elements come from it. Complaints gather in `reports`, and many checks compare that
 * whole list, so a test with several steps clears it in between.
 */
#include "engine/files/Paths.h"
#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "tests/engine/ui/Screen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Writes down what the layout system calls on it. The record is static because the test gives Open
// only the name of the class and has no instance yet when Created runs; SetUp clears it so that
// tests do not see each other's words.
class GreetingPanel : public Panel {
public:
	float speed = 1;
	FIELDS(speed)
	static inline std::string told;
	void Created() override {
		told += "created ";
		SetText("Title", "hello");
		OnClick("True", &GreetingPanel::OnTrue);
		// Items has a name and so belongs to the path, while the frame and the row around the
		// other widgets have none and are passed over.
		OnClick("Items/3", &GreetingPanel::OnItem);
	}
	void OnTrue() { told += "true "; }
	void OnItem(NodeRef pressed) { told += pressed->name + " "; }
};
COMPONENT_NAME(GreetingPanel)

class LayoutsTest : public ScreenTest {
protected:
	void SetUp() override {
		ScreenTest::SetUp();
		GreetingPanel::told.clear();
	}
};

TEST_F(LayoutsTest, APanelFindsItsWidgetsThroughNamelessNodes) {
	NodeRef panel = Open(R"(<panel><backdrop/><frame height="330">
		<title name="Title">提示</title>
		<row bottom="30"><button name="True" style="main">出发</button></row>
		<node name="Items"><button name="3"/></node>
	</frame></panel>)",
	                     "GreetingPanel");
	// The layout says 提示, so this also shows that Created runs after the children exist and that
	// its text wins.
	EXPECT_EQ(panel->Find<Text>("Title")->text, "hello");
	// The text written inside a button lands in a child called Text, which the layout itself never
	// mentions.
	EXPECT_EQ(panel->Find<Text>("True/Text")->text, "出发");
	Tap(panel->At("True"));
	Tap(panel->At("Items/3"));
	EXPECT_EQ(GreetingPanel::told, "created true 3 ");
	EXPECT_THAT(reports, IsEmpty());
}

TEST_F(LayoutsTest, ASecondComponentOfANameIsReported) {
	struct Namesake : Panel {};
	NameComponent("GreetingPanel", TypeOf<Namesake>());
	EXPECT_EQ(FindComponentType("GreetingPanel"), &TypeOf<GreetingPanel>());
	EXPECT_THAT(reports, ElementsAre("two components are named GreetingPanel; layouts get the first"));
}

TEST_F(LayoutsTest, WhatIsWrongIsNamedAndTheRestWorks) {
	struct Case {
		const char *layout, *complaint;
	};
	static constexpr Case Cases[] = {
	    {"<panel>\n<wheel name='x'/>\n<text name='ok'/></panel>", "UIPanel/TestPanel:2: there is no element <wheel>"},
	    {"<panel>\n\n<text name='ok' colour='red'/></panel>",
	     "UIPanel/TestPanel:3: colour=\"red\" is not understood here"},
	    {"<panel><text name='ok' size='big'/></panel>", "UIPanel/TestPanel:1: size=\"big\" is not understood here"},
	    {"<panel><text name='ok' left='near'/></panel>", "UIPanel/TestPanel:1: left=\"near\" is no distance"},
	    {"<panel><text name='ok' style='loud'/></panel>", "UIPanel/TestPanel:1: <text> has no style \"loud\""},
	    {"<panel><text name='ok'/>\n<node><Wobble speed='2'/></node></panel>",
	     "UIPanel/TestPanel:2: there is no component Wobble"},
	    {"<panel><text name='ok'><Group alfa='2'/></text></panel>",
	     "UIPanel/TestPanel:1: Group does not understand alfa=\"2\""},
	    {"<panel><text name='ok'/>\n<text name='cut", "UIPanel/TestPanel:2: Error parsing element attribute"},
	};
	for (const Case &wrong : Cases) {
		reports.clear();
		NodeRef panel = Open(wrong.layout);
		EXPECT_THAT(reports, ElementsAre(wrong.complaint));
		EXPECT_TRUE(panel->Child("ok")) << wrong.layout;
		panel->Remove();
		Step();
	}
	reports.clear();
	EXPECT_FALSE(Layouts::Make("UIPanel/NoSuchPanel"));
	// Make gives no node for this layout or for an unknown one, so neither can go through Open,
	// which uses the node at once.
	Layouts::Define("UIPanel/Empty", "");
	EXPECT_FALSE(Layouts::Make("UIPanel/Empty"));
	EXPECT_THAT(reports,
	            ElementsAre("there is no layout UIPanel/NoSuchPanel", "UIPanel/Empty:1: No document element found"));
}

TEST_F(LayoutsTest, ADamagedThemeLeavesPlainPanels) {
	Layouts::Define("theme.xml",
	                "<theme><names red='#FF0000'/>\n<text size='30' color='red'/><loop like='loop'/><button");
	NodeRef panel = Open("<panel><text name='a'>x</text><loop/><button name='b'/></panel>");
	EXPECT_EQ(panel->Find<Text>("a")->size, 30);
	EXPECT_EQ(panel->Find<Text>("a")->color, Color::Hex(0xFF0000));
	EXPECT_TRUE(panel->Child("b")->Get<Button>());
	ASSERT_FALSE(reports.empty());
	EXPECT_EQ(reports[0], "theme.xml:2: Error parsing start element tag");
}

TEST_F(LayoutsTest, ThePartsOfALookCanBeChanged) {
	// Names in braces are filled from the attributes of the tile, those of the look serving as
	// defaults: without a style, {kind} gives size 5.
	Layouts::Define("theme.xml", R"(<theme>
		<tile like="image" color="#102030" width="80" height="60" kind="5">
			<text name="Num" text="{num}" size="{kind}"/>
			<node name="Inside"><children/></node>
		</tile>
		<tile style="wide" width="200" kind="7"/>
	</theme>)");
	// In `a` the filled-in {0} is not filled again. In `b` the style's width of 200 beats 80, the
	// tag's height of 90 beats 60, and the inner Num and Image change the parts that the look has
	// already made.
	NodeRef panel = Open(R"(<node>
		<tile name="a" left="0" num="{0}/3"><text name="mine"/></tile>
		<tile name="b" style="wide" height="90" color="#000000"><text name="Num" size="9">x</text><Image hit="false"/></tile>
	</node>)");
	EXPECT_THAT(reports, IsEmpty());
	EXPECT_EQ(panel->Child("a")->Size(), Vec2(80, 60));
	EXPECT_EQ(panel->Find<Text>("a/Num")->text, "{0}/3");
	EXPECT_EQ(panel->Find<Text>("a/Num")->size, 5);
	EXPECT_TRUE(panel->Child("a/Inside/mine"));
	EXPECT_EQ(panel->Child("b")->Size(), Vec2(200, 90));
	EXPECT_EQ(panel->Find<Text>("b/Num")->text, "x");
	EXPECT_EQ(panel->Find<Text>("b/Num")->size, 9);
	EXPECT_FALSE(panel->Find<Image>("b")->hit);
	EXPECT_EQ(panel->Find<Image>("b")->color, Color::Hex(0));
}

/// Every layout that the game is shipped with can be opened without a complaint.
TEST_F(LayoutsTest, AllPanelsAreSound) { EXPECT_THAT(Layouts::Check(Paths::Packaged() + "/panels"), IsEmpty()); }

} // namespace
