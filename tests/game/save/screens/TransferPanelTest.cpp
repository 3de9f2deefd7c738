/*
 * Drives the panels for bug reports and for support by taps, up to the message that follows a
 * failed transfer. The constructor waits for the title and pretends a network, and Open stores the
 * panel that Tap, Look and TextOf then search by relative paths. Since no server answers, each
 * transfer ends in ResultUI with its failure text, which WaitForResult waits for.
 */
#include "engine/net/Network.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/InputField.h"
#include "game/login/title/BugPanel.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"
#include "tests/Game.h"
#include "tests/game/ui/Looks.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace {

class TransferPanels : public testing::Test {
protected:
	TransferPanels() {
		Game::Pass(9); // until the title
		Network::Pretend(true);
	}
	void Open(const std::string &name) {
		LoadPanel::AddPanel(name);
		// Tests have to call Open first, as the other helpers use this reference.
		panel = LoadPanel::GetPanelTrans(name);
		Game::Pass(0.5);
	}
	void Tap(std::string_view path) {
		NodeRef node = panel->At(path);
		Input::Press(Canvas::ToScreen(node->ToWorld().Apply(node->Box().Center())));
		Game::Pass(0.1);
		Input::Release();
		Game::Pass(0.5);
	}
	void Look(const std::string &name, std::string_view view = "") {
		TakePicture(name);
		EXPECT_THAT(Blemishes(panel->At(view)), IsEmpty()) << name;
	}
	/// Until the job beside the game has ended.
	void WaitForResult() {
		// Each round gives the game 0.1 seconds and the job a real millisecond. After 1000 rounds
		// it gives up, and the caller's check of the text fails.
		for (int i = 0; i < 1000 && !panel->At("ResultUI")->Shown(); i++) {
			Game::Pass(0.1);
			usleep(1000);
		}
	}
	std::string TextOf(std::string_view path) { return panel->Find<Text>(path)->text; }

	Game game;
	NodeRef panel;
};

} // namespace

TEST(BugPanel, KnowsAnEmailAddress) {
	// Spaces around the address are allowed, and endings such as "info" pass while "museum" is too
	// long.
	for (const char *good : {"a@b.cn", " first.second@mail.example.com ", "a-b_c@x.info"})
		EXPECT_TRUE(BugPanel::IsEmail(good)) << good;
	for (const char *bad : {"", "a@b", "a@b.museum", "a b@c.cn", "@b.cn"}) EXPECT_FALSE(BugPanel::IsEmail(bad)) << bad;
	EXPECT_FALSE(BugPanel::IsEmail(std::string(100'000, 'a')));
}

TEST_F(TransferPanels, ABugReportIsKeptWhenNoServerTakesIt) {
	Open("BugPanel");
	Look("bug");
	Network::Pretend(false);
	Tap("Button");
	// Without a network the button doesn't open the form.
	EXPECT_FALSE(panel->At("EMailUI")->Shown());
	Network::Pretend(true);
	Tap("Button");
	Look("bug-email", "EMailUI");
	Tap("EMailUI/False");
	EXPECT_FALSE(panel->At("EMailUI")->Shown());
	Tap("Button");

	panel->Find<InputField>("EMailUI/Path/InputField")->Set("a@b.cn");
	panel->Find<InputField>("EMailUI/Desc/InputField")->Set("小猪不见了");
	// A last report later than the present keeps the form open and sends nothing.
	FileSaveData::Me->GSystem.BugUpTime = "99999999999";
	Tap("EMailUI/True");
	EXPECT_TRUE(panel->At("EMailUI")->Shown()) << "the clock was turned back";
	FileSaveData::Me->GSystem.BugUpTime = "0";
	Tap("EMailUI/True");
	EXPECT_FALSE(panel->At("EMailUI")->Shown());
	// The description is in the device's file before the result of the upload is awaited, so a
	// failure doesn't lose it.
	EXPECT_EQ(FileSaveData::LoadFile()["GSystem"]["BugDesc"].AsText(), "小猪不见了");
	WaitForResult();
	EXPECT_EQ(TextOf("ResultUI/Desc"), "上传失败，请稍后再试") << "there is no server";
	Look("bug-result", "ResultUI");
	Tap("ResultUI/Button");
	Tap("Ret");
	EXPECT_FALSE(LoadPanel::PanelIsActive("BugPanel"));
}

TEST_F(TransferPanels, SupportNeedsALoginAndSaysWhenNoServerAnswers) {
	Open("GMPanel");
	Look("support");
	Tap("1/True");
	Look("support-choice");
	Tap("2/Up");
	EXPECT_FALSE(panel->At("ConfirmUI")->Shown()) << "nobody is logged in";
	// With a login the confirmation opens, which the tap on "2/Up" could not reach before.
	FileSaveData::Me->GSystem.IsLogin = true;
	FileSaveData::Me->GSystem.LoginCallBack.LoginID = "somebody";
	Tap("2/Down");
	Tap("ConfirmUI/True");
	WaitForResult();
	EXPECT_EQ(TextOf("ResultUI/Desc"), "下载失败，请稍后再试");
	Tap("ResultUI/Button");
	Tap("2/Ret");
	EXPECT_FALSE(LoadPanel::PanelIsActive("GMPanel"));
}
