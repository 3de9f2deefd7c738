/*
 * Plays short made-up clips through the Sound component and checks when it counts as playing. The
 * fixture writes sound files into a temporary folder and makes that the packaged folder, so
 * Clips::Find reads them from there. Time passes by Engine::Step in sixtieths of a second without
 * a speaker; just the last test opens one and keeps to real time. Reports are collected to show
 * that a bad clip is told once.
 */
#include "engine/sound/Sound.h"

#include "engine/Engine.h"
#include "engine/base/Report.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "engine/scene/Scene.h"
#include "tests/TempFolder.h"

#include <cstdlib>
#include <gtest/gtest.h>
#include <thread>

namespace {

// Writes the lowest byte first, as WAV files want it: Number(258, 2) gives the bytes 2 and 1.
std::string Number(uint32_t value, int bytes) {
	std::string text;
	while (bytes-- > 0) text += char(value & 255), value >>= 8;
	return text;
}

/// A sound file with a quiet hum of that length.
std::string Hum(double seconds) {
	std::string samples;
	// 8000 samples a second that climb from 0 to 780 and fall back every 40, a tone of 200 Hz far
	// below the 32767 that 16 bits allow.
	for (int i = 0; i < int(seconds * 8000); i++) samples += Number(uint32_t(i % 40 * 20), 2);
	uint32_t size = uint32_t(samples.size());
	// One channel of 16 bits at 8000 a second, so 16000 bytes a second. The first size leaves out
	// the 8 bytes before its end: for Hum(1) it is 36 + 16000 = 16036.
	return "RIFF" + Number(36 + size, 4) + "WAVEfmt " + Number(16, 4) + Number(1, 2) + Number(1, 2) + Number(8000, 4) +
	       Number(16000, 4) + Number(2, 2) + Number(16, 2) + "data" + Number(size, 4) + samples;
}

class SoundTest : public testing::Test {
protected:
	TempFolder folder;
	std::vector<std::string> reports;

	void SetUp() override {
		Paths::SetPackaged(folder.path);
		Files::MakeFolder(folder / "sounds");
		Write("Short", Hum(1));
		Write("Long", Hum(12));
		ListenToReports([this](Severity, std::string_view text) { reports.emplace_back(text); });
	}
	void TearDown() override {
		Engine::End();
		Paths::SetPackaged("");
	}
	void Write(const std::string &name, std::string_view bytes) {
		// The name says .ogg while Hum makes WAV data, so loading has to go by the content.
		Files::Write(folder / "sounds/" + name + ".ogg", bytes);
	}
	static Ref<Sound> Make(std::string_view clip) {
		auto sound = Scene::Root()->AddChild("Sound")->Add<Sound>();
		sound->clip = Clips::Find(clip);
		return sound;
	}
	static void Pass(double seconds) {
		// Adding 0.5 rounds to the nearest frame, so a product a hair below 42 does not lose one.
		for (int frames = int(seconds * 60 + 0.5); frames > 0; frames--) Engine::Step(1 / 60.0f);
	}
};

TEST_F(SoundTest, EndsWhenItsClipDoes) {
	auto sound = Make("Sound/Short");
	EXPECT_FALSE(sound->Playing());
	sound->Play();
	Pass(0.9);
	EXPECT_TRUE(sound->Playing());
	// 0.9 and 0.2 seconds together pass the clip's one second.
	Pass(0.2);
	EXPECT_FALSE(sound->Playing());

	// At double pitch the clip lasts half a second, so 0.6 is enough.
	sound->pitch = 2;
	sound->Play();
	Pass(0.6);
	EXPECT_FALSE(sound->Playing());

	sound->loop = true;
	sound->Play();
	Pass(5);
	EXPECT_TRUE(sound->Playing());
	sound->Stop();
	EXPECT_FALSE(sound->Playing());
}

TEST_F(SoundTest, GoesOnWhereItWasPaused) {
	auto sound = Make("Sound/Short");
	sound->Play();
	Pass(0.7);
	sound->Pause();
	EXPECT_FALSE(sound->Playing());
	Pass(5);
	sound->Play();
	EXPECT_TRUE(sound->Playing());
	// 0.7 before the pause and 0.4 after it pass one second. Had it begun anew, 0.6 would be left
	// and it would still play.
	Pass(0.4);
	EXPECT_FALSE(sound->Playing());
}

TEST_F(SoundTest, EndsWithItsNodeAndWithAnotherClip) {
	auto sound = Make("Sound/Short");
	sound->loop = true;
	sound->Play();
	// Another clip ends the playing, even of a loop, until Play is called again.
	sound->clip = Clips::Find("Sound/Long");
	EXPECT_FALSE(sound->Playing());
	sound->Play();
	sound->node->Show(false);
	sound->node->Show(true);
	EXPECT_FALSE(sound->Playing());
	// Showing the node again does not take up the sound by itself; with start set it does.
	sound->start = true;
	sound->node->Show(false);
	sound->node->Show(true);
	EXPECT_TRUE(sound->Playing());
}

TEST_F(SoundTest, MissingAndDamagedClipsAreSilenceAndReportedOnce) {
	std::string whole = Hum(1);
	// 30 bytes break off inside the format block, before any samples.
	Write("Cut", whole.substr(0, 30));
	Write("Empty", "");
	Write("Other", "This is no sound but a text, long enough to be read as one or the other kind of file.");
	for (int times = 0; times < 2; times++) {
		for (const char *clip : {"Sound/Missing", "Sound/Cut", "Sound/Empty", "Sound/Other", "Voice/Short"}) {
			EXPECT_EQ(Clips::Find(clip), nullptr) << clip;
		}
	}
	// Ten lookups of five bad names give five reports, so a failed name is remembered.
	EXPECT_EQ(reports.size(), 5u);
	auto sound = Make("Sound/Missing");
	sound->Play();
	Pass(0.1);
	EXPECT_FALSE(sound->Playing());
}

/// OpenAL brings a device that takes samples at the usual pace and drops them.
TEST_F(SoundTest, TheSpeakerPlaysAndEndsWithTheGame) {
	// OpenAL Soft reads this when it starts, so it has to be set before the speaker opens.
	setenv("ALSOFT_DRIVERS", "null", 1);
	Speaker::Open();
	std::vector<Ref<Sound>> sounds;
	for (const char *clip : {"Sound/Short", "Sound/Long", "Sound/Missing"}) {
		sounds.push_back(Make(clip));
		sounds.back()->loop = true;
		sounds.back()->Play();
	}
	for (int frame = 0; frame < 30; frame++) {
		if (frame == 10) sounds[0]->Pause(), sounds[1]->pitch = 2;
		if (frame == 15) sounds[0]->Play(), sounds[1]->Stop();
		// Long is played once more after its file is gone, and this must not add a report.
		if (frame == 20) Files::Remove(folder / "sounds/Long.ogg"), sounds[1]->Play();
		Engine::Step(1 / 60.0f);
		// The device takes samples in real time, so the frames are slowed to about the same pace.
		std::this_thread::sleep_for(std::chrono::milliseconds(16));
	}
	EXPECT_TRUE(sounds[0]->Playing());
	EXPECT_EQ(reports.size(), 1u); // the missing clip
}

} // namespace
