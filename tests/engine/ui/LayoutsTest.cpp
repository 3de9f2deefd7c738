#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "tests/engine/ui/Screen.h"

namespace {

class LayoutsTest : public ScreenTest {};

TEST_F(LayoutsTest, ADialogTakesTenLines) {
	NodeRef panel = Open(R"(<panel>
		<backdrop/>
		<frame height="330">
			<title name="Title">提示</title>
			<text name="Desc" left="40" right="40" top="64">夜里林子里有狼。\n现在出发，到松林要走 &lt;color=#ab0e0e&gt;40&lt;/color&gt; 分钟，确定吗？</text>
			<row bottom="30" gap="32">
				<button name="False">再等等</button>
				<button name="True" style="main">出发</button>
			</row>
			<close name="Ret"/>
		</frame>
	</panel>)");
	Shoot("/tmp/dialog.png");
	for (auto &r : reports) ADD_FAILURE() << r;
	int clicks = 0;
	panel->Find<Button>("True")->click.Add([&] { clicks++; });
	Tap(panel->At("True"));
	EXPECT_EQ(clicks, 1);
}

} // namespace
