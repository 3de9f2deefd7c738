/*
 * Checks which button taps take effect. The tests tap through the normal input path, by Do or by
 * Input directly, and look at what the click handlers did or at the answers of ListenMouseClick.
 * Both the button last pressed and FunctionIconMovePanel::Me are shared state that decides the
 * answers, so the order of taps and checks matters.
 */
#include "game/ui/ListenMouseClick.h"
#include "engine/ui/Button.h"
#include "engine/ui/Input.h"
#include "engine/ui/Layouts.h"
#include "game/save/PlayerData.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/mainscreen/FunctionIconMovePanel.h"
#include "tests/game/ui/Playing.h"
#include "tests/game/ui/UnseenScreen.h"

namespace {

/// Counts the taps on each of its buttons.
class TapsPanel : public Panel {
public:
	void Created() override {
		// The name is copied into the handler, since the handlers run long after this loop.
		for (const NodeRef &button : node->Children())
			OnClick(button->name, [name = button->name] { heard += name + " "; });
	}
	// Static, because the layout creates the panel and the test never holds it; it has to be
	// cleared before each round.
	static inline std::string heard;
};
// Has no rules of its own, so its buttons show that those of the base class apply to it.
class DerivedTapsPanel : public TapsPanel {};
class FreePart : public Component {};
COMPONENT_NAME(DerivedTapsPanel)
COMPONENT_NAME(FreePart)
SCREEN(TapsPanel, .taps = Screen::Guided, .parts = {{"Always", Screen::Free}, {"Pausing", Screen::Pausing}})
SCREEN(FreePart, .taps = Screen::Free)

class ListenMouseClickTest : public PlayingTest {};

TEST_F(ListenMouseClickTest, KnowsTheButtonThatWasPressed) {
	Layouts::Define("UIPanel/Buttons", "<panel><row><button name='Task'/><button name='Other'/></row></panel>");
	LoadPanel::AddPanel("Buttons");
	Do("tap Buttons/Task");
	EXPECT_FALSE(ListenMouseClick::CloseHomeFunctionList());
	Do("tap Buttons/Other");
	EXPECT_TRUE(ListenMouseClick::CloseHomeFunctionList());

	PlayerData::Me->explorationSchedule->GuideID = 50;
	EXPECT_TRUE(ListenMouseClick::GetButtonIsCanClick());
	NodeRef icon = Canvas::Node()->AddChild("icon");
	FunctionIconMovePanel::Me = icon->Add<FunctionIconMovePanel>();
	// The same question was answered with yes just before; setting Me alone turns it into a no.
	EXPECT_FALSE(ListenMouseClick::GetButtonIsCanClick()) << "an icon flies to its place";
}

TEST_F(ListenMouseClickTest, OfADoubleTapOnAPriceOnlyTheFirstPays) {
	Layouts::Define("UIPanel/Prices", "<panel><row><button name='Price'/></row></panel>");
	LoadPanel::AddPanel("Prices");
	NodeRef price = Canvas::Node()->At("Prices/Price");
	int paid = 0;
	// The rest starts within the click that pays, so that a second tap finds it already begun.
	price->Get<Button>()->click.Set([&] { paid++, ListenMouseClick::LetButtonRest(); });
	Do("wait 0.1");
	auto tap = [&](double pause) {
		Input::Press(Canvas::ToScreen(price->WorldPos()));
		Game::Pass(0.05);
		Input::Release();
		Game::Pass(pause);
	};
	// Clicks count at the release. The second comes 0.3 + 0.05 = 0.35 seconds after the first and
	// is dropped. The third comes another 0.65 later, 1.0 after the first, and pays again.
	tap(0.3);
	tap(0.6);
	EXPECT_EQ(paid, 1);
	tap(0.1);
	EXPECT_EQ(paid, 2) << "he wants it once more";
}

TEST_F(ListenMouseClickTest, AScreenSaysForItsButtonsWhichTapsCount) {
	// Three buttons follow the panel's rules: "Guided" the general one, the next two their own
	// entries. "Part" follows the component it carries, which overrides the panel around it.
	Layouts::Define("UIPanel/Buttons", "<node><DerivedTapsPanel/><button name='Guided' x='-300'/>"
	                                   "<button name='Always' x='-100'/><button name='Pausing' x='100'/>"
	                                   "<button name='Part' x='300'><FreePart/></button></node>");
	LoadPanel::AddPanel("Buttons");
	PlayerData::Me->explorationSchedule->GuideID = 50;
	auto heard = [this] {
		TapsPanel::heard.clear();
		for (const char *button : {"Guided", "Always", "Pausing", "Part"}) Do(std::string("tap Buttons/") + button);
		return TapsPanel::heard;
	};
	EXPECT_EQ(heard(), "Guided Always Pausing Part ");
	{
		UnseenScreen still;
		EXPECT_EQ(heard(), "Guided Always Part ") << "a screen above has stopped the world";
	}
	NodeRef icon = Canvas::Node()->AddChild("icon");
	// The icon is hidden, yet it still holds back the guided and the pausing button.
	icon->Show(false);
	FunctionIconMovePanel::Me = icon->Add<FunctionIconMovePanel>();
	EXPECT_EQ(heard(), "Always Part ") << "an icon flies to its place";
}

} // namespace
