/*
 * Shows panels as the game would and records them: LookAt opens one, fills it, lets it settle,
 * takes its picture and searches it for blemishes. UseScreen sets window and language beforehand.
 * Pictures reach the disk only when a folder is given, while the checks run either way.
 */
#include "tests/game/ui/Looks.h"

#include "engine/base/Texts.h"
#include "engine/draw/Video.h"
#include "engine/files/Files.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layouts.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"
#include "tests/Game.h"

#include <gmock/gmock.h>

#include <cstdlib>

static std::shared_ptr<Texture> Picture() {
	return Video::Picture(Canvas::ScreenSize(), [](Painter &painter) { Canvas::Draw(painter); });
}

void LookAt(const Exhibit &exhibit, const std::string &picture) {
	SCOPED_TRACE(picture);
	LoadPanel::AddPanel(exhibit.panel);
	NodeRef panel = LoadPanel::GetPanelTrans(exhibit.panel);
	// The assertion returns from here, so nothing is filled in or closed for a panel that did not
	// open.
	ASSERT_TRUE(panel) << exhibit.panel;
	exhibit.fill();
	Game::Pass(exhibit.wait);
	// The reference turns empty when its node is gone, so the wait calls for a second look.
	ASSERT_TRUE(panel) << "it has closed itself";
	TakePicture(picture);
	EXPECT_THAT(Blemishes(panel), testing::IsEmpty());
	LoadPanel::ClosePanel(panel);
	// Gives the closed panel time to leave, so that it is not in the next picture.
	Game::Pass(0.1);
}

void UseScreen(int width, int height, int language) {
	Video::Open({.headless = true, .width = width, .height = height});
	FileSaveData::Me->GSystem.language = language;
	FileSaveData::Me->GSystem.IsSetLanguage = true; // or the title would choose the device's
	Layouts::Forget();
}

void TakePicture(const std::string &name) {
	// Drawn before the folder is asked for, so that drawing is exercised in runs without pictures
	// as well.
	auto picture = Picture();
	const char *folder = std::getenv("GALLERY");
	if (!folder || !picture) return;
	Files::Write(Format("{0}/{1}.png", folder, name), picture->Png());
	// With the folder "out" and the name "shop" this adds "out/shop-800.png" for a width of 800,
	// next to "out/shop.png". Each window needs a new drawing, since Picture() takes the current
	// screen size.
	InOtherWindows([&](int width) { Files::Write(Format("{0}/{1}-{2}.png", folder, name, width), Picture()->Png()); });
}
