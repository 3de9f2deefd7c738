/*
 * Fills dialogs and effects with sample content and takes pictures of them. Each exhibit pairs a
 * panel with the name of its picture and a function that fills the panel, and the first test shows
 * them all on two screens, each with a game of its own. The second test defines a panel out of
 * markup, starts the effects that need a call, takes pictures at several moments, and then tries
 * two effects by hand. A panel has to be added before it is reached through its static pointer,
 * and the language has to be set before a text is made.
 */
#include "engine/base/Texts.h"
#include "engine/net/Network.h"
#include "engine/plays/PlayHand.h"
#include "engine/ui/Layouts.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/items/DropModule.h"
#include "game/items/dialogs/CommonUnLockPanel.h"
#include "game/items/dialogs/SmallHintWithIconPanel.h"
#include "game/items/rewards/RewardAnimation.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/save/FileSaveData.h"
#include "game/ui/GameHintPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/dialogs/DisplayImagePanel.h"
#include "game/ui/dialogs/InputCountPanel.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/ui/dialogs/PaginationHintPanel.h"
#include "game/ui/dialogs/QuantityControlPanel.h"
#include "game/ui/dialogs/SecondaryConfirmationPanel.h"
#include "game/ui/dialogs/SelectOperationPanel.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/ui/dialogs/ShowImageHintPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/dialogs/SystemHelpHintPanel.h"
#include "game/ui/effects/LightAnimation.h"
#include "game/ui/pictures/FrameAnimation.h"
#include "game/ui/tweens/Move.h"
#include "game/ui/tweens/SizeChanges.h"
#include "tests/Game.h"
#include "tests/game/ui/Looks.h"

#include <gmock/gmock.h>

namespace {

std::string Say(const std::string &chinese, const std::string &english) {
	// Builds one text with a part for each language, parted by '#', from which GetDesc takes the
	// one for the present language. Languages 0 and 1 both get the Chinese, language 2 the
	// English. The choice is made at the call, so the result does not follow a later change of
	// language, and neither text may hold a '#' itself.
	return DescFormat::GetDesc(chinese + "#" + chinese + "#" + english);
}
std::string Question() {
	// Two short lines with a forced break between them, for dialogs that ask something.
	return Say("夜里林子里有狼。\n现在出发，到松林要走 40 分钟，确定吗？",
	           "There are wolves in the woods at night.\nThe pines are 40 minutes away. Set out now?");
}
std::string Tale(int times = 1) {
	std::string tale =
	    Say("潮水退下去以后，礁石之间会留下一些浅浅的水洼。小螃蟹最爱躲在那里，运气好的时候还能捡到搁浅的鱼。"
	        "傍晚之前记得回来：天一黑，沙滩上就只剩下风声和看不清的影子了。\n\n",
	        "The ebb leaves shallow pools between the rocks. Small crabs hide there, and with luck a stranded fish. "
	        "Be back by dusk: after dark the beach is all wind and shadows.\n\n");
	// Each call puts one more copy in front, so Tale(4) is four paragraphs, set apart by the blank
	// line at the end of each. One or less gives a single copy, which also ends the recursion.
	return times > 1 ? tale + Tale(times - 1) : tale;
}

Records<PropInfo> Finds(int count) {
	// The ten items repeat when more are asked for, while the amounts keep growing as 1 + 7 * i *
	// i: 1, 8, 29, 64 and so on. Finds(24) ends with 3704, so amounts of one to four digits are
	// seen together. Finds(0) is empty and has no back().
	static constexpr int Items[] = {10001, 10002, 10005, 10007, 10013, 10026, 10028, 10080, 10081, 10184};
	Records<PropInfo> finds;
	for (int i = 0; i < count; i++)
		finds.push_back(std::make_shared<PropInfo>(PropInfo{.ID = Items[i % 10], .Type = 1, .Num = 1 + i * i * 7}));
	return finds;
}

// The texts are made inside functions because this table is built before any game runs: words,
// language and panels are there only when an exhibit is shown. A panel may stand here several
// times in different states, so the second name, which goes into the picture's name, has to be
// unique. The last two exhibits have nothing to fill in and are shown just as they open.
const Exhibit Exhibits[] = {
    {"SmallHintPanel", "confirm", [] { SmallHintPanel::Me->Init(Word(689), Question(), {}); }},
    {"SmallHintPanel", "confirm-once",
     [] {
	     // A longer text aligned to the left, where the exhibit before it asks a short question.
	     SmallHintPanel::Me->Init_2(Word(689), Tale(), Word(111), "", {}, Align::MiddleLeft);
	     SmallHintPanel::Me->SetAutoClose(true, 9);
     }},
    {"SmallHintPanel", "confirm-diamonds",
     [] {
	     // The same panel with both labels given, and with the diamonds and the delayed button
	     // that the two calls below switch on.
	     SmallHintPanel::Me->Init_3(Word(689), Question(), Word(111), Word(112), {}, {});
	     SmallHintPanel::Me->ShowDiamonds();
	     SmallHintPanel::Me->SetTrueButtonShowTime(5);
     }},
    {"SmallHintWithIconPanel", "confirm-item",
     [] { SmallHintWithIconPanel::Me->Init(Word(689), Question(), Word(111), Word(112), *Finds(9).back(), {}, {}); }},
    {"SecondaryConfirmationPanel", "yes-or-no", [] { SecondaryConfirmationPanel::Me->Init(Question(), {}); }},
    {"ShowHintInfoPanel", "information",
     [] { ShowHintInfoPanel::Me->Init(Word(689), Tale(), true, Align::MiddleLeft); }},
    {"ShowHintInfoPanel", "information-long",
     [] { ShowHintInfoPanel::Me->Init(Word(689), Tale(4), true, Align::UpperLeft, true); }},
    {"ShowImageHintPanel", "information-picture",
     [] { ShowImageHintPanel::Me->Init(LoadSprite::Getitem(10028), Question()); }},
    {"LongHintPanel", "long-text", [] { LongHintPanel::Me->Init(Word(689), Tale(8), {}, false, 5); }},
    {"PaginationHintPanel", "pages",
     [] {
	     // The pages differ in length, two paragraphs and then one, so the panel cannot be fitted
	     // to a single size of text.
	     PaginationHintPanel::Me->Init(Word(3052), 2, {{Tale(2)}, {Tale()}});
     }},
    {"SystemHelpHintPanel", "help", [] { SystemHelpHintPanel::Me->Init(Word(689), Tale(2)); }},
    {"DisplayImagePanel", "picture", [] { DisplayImagePanel::Me->Init(LoadSprite::GetMap(1002)); }},
    {"SelectOperationPanel", "choices",
     [] {
	     // Three choices with labels of different length, so that it can be seen how the buttons
	     // deal with short and long ones.
	     SelectOperationPanel::Instance->Init(
	         Word(689), {{Say("查看阵容", "See the line-up")}, {Say("回放战斗", "Watch the fight again")}, {Word(111)}},
	         true);
     }},
    {"ShowRewardPanel", "reward", [] { ShowRewardPanel::Me->Init(Finds(3)); }},
    {"ShowRewardPanel", "reward-many",
     [] { ShowRewardPanel::Me->Init(Word(605), Finds(24), 0, Say("都放进背包里了", "It is all in the bag"), {}); }},
    {"ShowRewardPanel", "reward-recharge",
     [] { ShowRewardPanel::Me->Init(Word(605), {DropModule::DropText(1, 10081, 3)}, 1, {}); }},
    {"CommonUnLockPanel", "unlock", [] { CommonUnLockPanel::Me->Init(1, 5, 1, 10002, 20, Question(), {}); }},
    {"QuantityControlPanel", "count", [] { QuantityControlPanel::Instance->Init(Word(689), 12, 1, 99, {}); }},
    {"InputCountPanel", "count-from-zero", [] { InputCountPanel::Instance->Init(Word(689), 0, 5, {}, {}); }},
    {"LoadingPanel_2", "waiting", [] {}, 4},
    {"NetworkHintPanel", "no-network", [] {}},
};

TEST(Gallery, DialogsLookRight) {
	// A narrow screen in language 0 and a very wide one in English, so that both the shape and the
	// length of the texts change between the two sets of pictures. The name ends up in each
	// picture's name, as in "toasts-4x3".
	struct {
		const char *name;
		int width, height, language;
	} screens[] = {{"4x3", 1024, 768, 0}, {"21x9-en", 1680, 720, 2}};
	for (auto &screen : screens) {
		// Made anew for each screen and gone at the end of the round, so nothing left open on the
		// first screen shows up on the second.
		Game game;
		// Has to come before the exhibits, since their texts are chosen by the language at the
		// moment they are made.
		UseScreen(screen.width, screen.height, screen.language);
		Network::Pretend(false);
		// StatementPanel would otherwise be in the pictures. StartUIPanel takes its place as the
		// ground on which everything is shown.
		LoadPanel::ClosePanel("StatementPanel");
		LoadPanel::AddPanel("StartUIPanel");
		for (auto &exhibit : Exhibits) LookAt(exhibit, Format("{0}-{1}", exhibit.name, screen.name));
		// No time passes between the three, so they are on the screen together with the marquee
		// and one picture holds them all.
		for (int word : {770, 1717, 400}) GameHintPanel::InitSuspension(Word(word));
		GameHintPanel::InitMarquee("春天来了，海面上的冰开始化开。");
		// Gives the hints time to come into view before the picture is taken.
		game.Pass(2);
		TakePicture(std::string("toasts-") + screen.name);
	}
}

/// Every effect on something that it is made for.
const char *Effects = R"(<panel>
	<backdrop/>
	<frame width="960" height="660">
		<grid columns="7" cell="118 150" gap="12" width="fill" height="fill" padding="26" align="top">
			<node><image sprite="ImagePref/item/10028"><UIGray GrayPara="0.9"/></image><text bottom="0">grey</text></node>
			<node><image sprite="Theme/SlotQuality4" width="86" height="86"><UIFlowingLight/></image><text bottom="0">border</text></node>
			<node><image sprite="ImagePref/item/10028"><ImageFlicker FlickerTimes="-1"/></image><text bottom="0">flicker</text></node>
			<node><image sprite="ImagePref/item/10028"><ImageBreathing/></image><text bottom="0">breathing</text></node>
			<node><ImageBreating_2/>
				<image name="SmallPoint" sprite="Theme/RedDot" width="14"/><image name="BigPoint" sprite="Theme/RedDot" width="30"/>
				<image name="Image" sprite="Theme/Glow" width="90" height="90"/><text bottom="0">points</text></node>
			<node><HomeInvasionFlicker/><bar part="Slider" width="110"><image name="Slider" fill="left 0.95"/></bar><text name="Hint" bottom="0">almost full</text></node>
			<node><text><TextFadeOut isLoop="true" Speed="0.5"/>-25</text><text bottom="0">fading text</text></node>
			<node><text><TextFlicker/>升级</text><text bottom="0">growing text</text></node>
			<node><node name="Wave"><TextJumoAnmation TextNum="3" waitTime="0" MaxHight="20" JumpSpeed="40"/>
				<text name="1" x="-26">加</text><text name="2">载</text><text name="3" x="26">中</text></node><text bottom="0">wave</text></node>
			<node><text name="Hurt" color="red"><HurtTextMoveController speed="20"/>-8</text><text bottom="0">damage</text></node>
			<node><image name="Frames" width="64" height="64"><FrameAnimation preserveAspect="true"/></image><text bottom="0">frames</text></node>
			<node><image name="Turn" sprite="ImagePref/item/10028"><RotationChanges/></image><text bottom="0">turn</text></node>
			<node><image name="Swing" sprite="ImagePref/item/10028"><SizeChanges/></image><text bottom="0">swing</text></node>
			<node><image name="Hand" sprite="ImagePref/Commen/gide"><Move/></image><text bottom="0">move</text></node>
			<node><image color="#FFFFFF00" sprite="Theme/Slot" width="86" height="86"><WarningPanel FlickerTimes="0"/><image name="Image" sprite="Theme/Lock" width="40"/></image><text bottom="0">warning</text></node>
			<node><node name="Mosaic" y="8" scale="0.7"><ImageSplitter texture="ImagePref/item/10028" gridSize="16"/><image name="Item" hidden="true" width="1" height="1"/></node><text bottom="0">mosaic</text></node>
			<node><image name="Rubbed" sprite="ImagePref/item/10013" width="100" height="100" y="12"><CleanTowerUIEraser/></image><text bottom="0">rubbed</text></node>
			<node><node name="Zoom" width="60" height="60"><image sprite="ImagePref/item/10028"><ImageZoom/></image></node><text bottom="0">zoom</text></node>
			<node><joystick y="8" scale="0.5"/><text bottom="0">joystick</text></node>
			<node name="Lights" scale="0.22"><LightAnimation/>
				<image name="1" sprite="Theme/Glow" width="160" height="60"/><image name="2" sprite="Theme/Glow" width="60" height="160"/>
				<image name="3" sprite="Theme/Glow" width="160" height="60"/><image name="4" sprite="Theme/Glow" width="60" height="160"/></node>
		</grid>
	</frame>
</panel>)";

TEST(Gallery, EffectsLookRight) {
	Game game;
	PlayHand hand;
	// The same ground as for the dialogs, with StartUIPanel behind what is shown.
	LoadPanel::ClosePanel("StatementPanel");
	LoadPanel::AddPanel("StartUIPanel");
	// Layouts are defined under the folder "UIPanel/", while LoadPanel is given the bare name.
	// Defining it has to come first, or there would be no layout for AddPanel to open.
	Layouts::Define("UIPanel/Effects", Effects);
	LoadPanel::AddPanel("Effects");
	NodeRef panel = LoadPanel::GetPanelTrans("Effects");
	// These four do not get going by the markup alone: they need a call, or values that are given
	// only here. They are found by the names of their nodes, so a name changed in the markup has
	// to be changed here too.
	panel->Find<LightAnimation>("Lights")->StartAnimation();
	// The hand takes two seconds for its way, longer than the three pictures below last. At 0.4,
	// 0.8 and 1.2 seconds it is at about -18, -6 and 6 across.
	panel->Find<Move>("Hand")->Init({-30, 20}, {30, -20}, 2);
	// The -1 keeps it swinging between full and half size, so it is in motion in every picture.
	panel->Find<SizeChanges>("Swing")->Init({1, 1, 1}, {0.5f, 0.5f, 1}, 0.5f, -1);
	panel->Find<FrameAnimation>("Frames")->Play(
	    {LoadSprite::GetCommen("Event_1"), LoadSprite::GetCommen("Event_2"), LoadSprite::GetCommen("Event_3")}, -1, 4);
	// One picture could not show that something moves. The time adds up over the round, 0.4
	// seconds before each picture.
	for (const char *moment : {"effects-1", "effects-2", "effects-3"}) {
		game.Pass(0.4);
		TakePicture(moment);
	}
	// An empty answer means that the hand could do as it was told. The drag starts on the picture
	// that is to be rubbed and leaves it towards another cell, so it leaves a trace across it.
	EXPECT_EQ(hand.Do("drag Effects/Rubbed Effects/Zoom"), std::nullopt);
	// Done before the next picture is taken, so that one picture shows both the rubbed image and
	// the enlarged one.
	EXPECT_EQ(hand.Do("pinch Effects/Zoom 1.6"), std::nullopt);
	TakePicture("effects-touched");
	// Closed so that the rewards fly over the start screen alone and not over the grid of effects.
	LoadPanel::ClosePanel("Effects");

	// Opened before the Init below, which reaches the panel through RewardAnimation::Me.
	LoadPanel::AddPanel("RewardAnimation");
	std::vector<std::string> drops;
	// The animation takes its drops as texts, so type, item and amount of each find are packed by
	// DropText. The five amounts are 1, 8, 29, 64 and 113.
	for (auto &find : Finds(5)) drops.push_back(DropModule::DropText(find->Type, find->ID, find->Num));
	AnimationEffect::RewardAnimation::Me->Init(drops, {});
	// Pictures at 0.45, 0.9 and 1.35 seconds follow the rewards along their flight.
	for (const char *moment : {"flying-reward-1", "flying-reward-2", "flying-reward-3"}) {
		game.Pass(0.45);
		TakePicture(moment);
	}
}

} // namespace
