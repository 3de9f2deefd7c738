/*
 * Checks which language number follows from the device's locale, and that it replaces the stored
 * language only while none has been set.
 */
#include "game/app/text/SetLanguage.h"

#include "game/save/FileSaveData.h"
#include "tests/Game.h"

#include <cstdlib>
#include <gtest/gtest.h>

TEST(SetLanguageTest, TheFirstStartSpeaksTheDevicesLanguage) {
	constexpr struct {
		const char *locale;
		int language;
	} Cases[] = {{"zh_CN.UTF-8", 0}, {"zh_TW.UTF-8", 1}, {"zh_HK", 1},
	             {"en_GB.UTF-8", 2}, {"de_DE@euro", 2},  {"C.UTF-8", 0}};
	for (auto [locale, language] : Cases) {
		setenv("LC_ALL", locale, 1);
		EXPECT_EQ(SetLanguage::GetLanguage(), language) << locale;
	}
	// The variable belongs to the whole process, so later tests would otherwise run with the last
	// locale.
	setenv("LC_ALL", "C", 1);
}

TEST(SetLanguageTest, ADeviceThatHasNoneYetSpeaksItsOwnBeforeTheTitle) {
	Game game;
	setenv("LC_ALL", "en_GB.UTF-8", 1);
	for (bool isSet : {true, false}) {
		// Starting from 1 tells the outcomes apart: a kept language stays 1, en_GB gives 2.
		System().language = 1;
		System().IsSetLanguage = isSet;
		SetLanguage::GrantWish();
		EXPECT_EQ(System().language, isSet ? 1 : 2);
	}
	setenv("LC_ALL", "C", 1);
}
