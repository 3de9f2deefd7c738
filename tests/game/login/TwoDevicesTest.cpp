/*
 * Plays twenty evenings of two players on two devices, with outages, spoiled uploads and deletions
 * drawn from a seeded generator. Each deed is a number written into the hero's nickname, so sets
 * of numbers tell what a save still holds. The test fails if a deed is gone from a device without
 * a hint, if a deleted one returns while online, or if one that is still wanted lies on neither
 * device.
 */
#include "engine/base/Texts.h"
#include "engine/net/Network.h"
#include "game/net/ServicesDataMethod.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "tests/game/login/Logins.h"

#include <algorithm>
#include <filesystem>
#include <random>
#include <set>

namespace {

/// Players who turn from one device to the other. The service is the same for both. What they do is numbered, and the
/// hero of each remembers all of it.
class Turning {
public:
	using Deeds = std::set<int>;

	Device device;
	int here = 0;

	// The files of the device in use lie in the game's folder, those of the other in parked. The
	// engine ends before they are moved, and the date read beforehand is set again, so time goes
	// on from one device to the other.
	void TurnTo(int other, const char *player) {
		double date = Clock::Date();
		Engine::End();
		if (other != here) {
			MoveAll(device.game.data.path, parked[here].path);
			MoveAll(parked[other].path, device.game.data.path);
		}
		here = other;
		Clock::SetDate(date);
		device.Kill();
		DeskLogin::SetIdentity(player);
	}
	// Loads slot 0 from disk over whatever PlayerData holds, so unsaved changes in memory are
	// dropped.
	static Deeds Remembered() {
		PlayerData::Clear();
		if (!FileSaveData::Me->IsUsed(0)) return {};
		PlayerData::Load(FileSaveData::Me->FolderOf(0));
		return DeedsOf(PlayerData::GetHero()->nickName);
	}
	static void Do(int deed) {
		// Remembered has just loaded the hero, if there is one. A new hero's nickname is emptied
		// because it is read as numbers between commas: deeds 1 and 2 leave "1,2,".
		if (Remembered().empty()) {
			PlayerData::Clear();
			Hero::CreateHero(0, 1, "Ann");
			PlayerData::GetHero()->nickName = "";
		}
		PlayerData::GetHero()->nickName += AsText(deed) + ",";
		SlotSave::Begin(0);
		SlotSave::End();
	}
	/// All that is still to be found on either device.
	Deeds Anywhere() {
		Deeds all;
		for (const std::string &place : {device.game.data.path, parked[0].path, parked[1].path})
			for (const auto &file : std::filesystem::recursive_directory_iterator(place))
				if (file.path().filename() == "HeroFile.txt")
					all.merge(DeedsOf(PlayerData::ReadData(file.path())["hero"]["nickName"].AsText()));
		return all;
	}

private:
	static Deeds DeedsOf(const std::string &text) {
		Deeds deeds;
		for (const std::string &deed : Split(text, ","))
			if (!deed.empty()) deeds.insert(ToInt(deed));
		return deeds;
	}
	static void MoveAll(const std::string &from, const std::string &to) {
		// The entries are gathered first, since renaming them during the walk could make it skip
		// or repeat some.
		std::vector<std::filesystem::path> all;
		for (const auto &one : std::filesystem::directory_iterator(from)) all.push_back(one.path());
		for (const auto &one : all)
			if (one.filename() != "service" && one.filename() != "lock")
				std::filesystem::rename(one, to / one.filename());
	}

	TempFolder parked[2];
};

class TwoDevices : public testing::TestWithParam<unsigned> {};
INSTANTIATE_TEST_SUITE_P(Seeds, TwoDevices, testing::Values(1, 28));

TEST_P(TwoDevices, LoseNothingOfWhichThePlayerIsNotToldAndBringBackNobodyGivenUp) {
	std::mt19937 chance(GetParam());
	// Each use takes a draw, so adding or moving one changes everything that follows for both
	// seeds.
	auto oneIn = [&](unsigned count) { return chance() % count == 0; };
	auto send = [&] {
		ServicesDataMethod::ZipFileToUp();
		if (!oneIn(5)) Device::Settle(); // else the next deed, or a kill, comes before the answer
	};
	Turning family;
	Turning::Deeds left[2][2], done, givenUp;
	std::optional<int> last[2]; // who was logged in on each device
	int deed = 0;
	for (int evening = 1; evening <= 20; evening++) {
		SCOPED_TRACE(evening);
		int device = int(chance() % 2), player = int(chance() % 2);
		// An evening offline needs somebody who has logged in on this device, and he then stays
		// its player.
		bool isOffline = oneIn(5) && last[device];
		if (isOffline) player = *last[device];
		last[device] = player;
		family.TurnTo(device, player ? "ann" : "bob");
		Clock::Skip(oneIn(3) ? 200 : 3 * 3600);
		if (isOffline) Network::Pretend(false);
		family.device.Start();
		if (Device::IsOpen("DataSynchronizationPanel"))
			family.device.DoAll({"tap DataSynchronizationPanel/HintUI/True", "until StartUIPanel", "wait 1"});
		ASSERT_TRUE(Device::IsOpen("StartUIPanel"));
		bool isTold = Device::IsOpen("SmallHintPanel");
		Turning::Deeds now = Turning::Remembered(), &before = left[device][player];
		auto isGivenUp = [&](int one) { return givenUp.contains(one); };
		// Deeds given up since the last visit may be gone without a word, so they leave the
		// comparison. As a reference, before changes the entry in left itself.
		std::erase_if(before, isGivenUp);
		ASSERT_TRUE(isTold || std::ranges::includes(now, before));
		ASSERT_TRUE(isOffline || std::ranges::none_of(now, isGivenUp));

		if (!isOffline && oneIn(6)) {
			std::string sent = User().LastRaceTime;
			FileSaveData::DeleteSlot(0);
			ServicesDataMethod::ZipFileToUp();
			Device::Settle();
			// This has to come before the merge below, which moves numbers out of now.
			std::erase_if(done, [&](int one) { return now.contains(one); });
			if (User().LastRaceTime != sent) givenUp.merge(now); // else he has not been given up elsewhere
		}

		for (unsigned deeds = chance() % 5; deeds > 0; deeds--) {
			constexpr const char *Faults[] = {"save garbage", "save lost", "save code 500", "list code 500"};
			if (!isOffline && oneIn(4)) Online::Do(Format("spoil /record/{0}", Faults[chance() % 4]));
			send(); // as the game is continued, and now and then
			Clock::Skip(15 + chance() % 400);
			// The deed counts as done before it is played; the numbers only rise, so none is used
			// twice.
			Turning::Do(*done.insert(++deed).first);
		}
		if (!oneIn(3)) send();
		before = Turning::Remembered();
		ASSERT_TRUE(std::ranges::includes(family.Anywhere(), done));
	}
}

} // namespace
