/*
 * Collects achievements, the talents that their points pay for, and letters. Achievements and
 * talents go first; mail is read on a step that finds neither of them waiting. `LearnTalents`
 * starts from the panel that `TakeAchievements` leaves open, so the two must run in that order.
 */
#include "engine/base/Texts.h"
#include "game/net/mail/MailBoxSystem.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/HeroInfo.h"
#include "tables/achievement_role_skill_content.h"
#include "tables/achievement_role_skill_def.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"

#include <algorithm>

using namespace Finger;

namespace {

constexpr int MostTaps = 30;

void TakeAchievements(Player &player) {
	Tap("MainPanel/RightDown/Achievement");
	Do("until AchievementPanel/TaskList 20");
	// The list is worked through until it shows no dot, then the next dotted tip is tapped, 30 at
	// most.
	for (int taps = 0; taps < MostTaps && TapDot("AchievementPanel/Tips"); taps++)
		while (TapDot("AchievementPanel/TaskList")) StayOn("AchievementPanel");
	player.Note(Format("has {0} points for talents", PlayerData::GetHero()->TalentPoint));
}

/// Whatever his points are enough for.
void LearnTalents(Player &player) {
	Tap("AchievementPanel/Info/Button");
	for (auto &group : CSV::achievement_role_skill_def::ms_table) {
		Tap(Format("TalentSkillPanel/Tips/Scroll View/Viewport/Content/{0}", group.id()));
		for (int id : group.skill_id()) {
			// Passes over ids without a row, talents he has, and those dearer than his points. The
			// points are read anew for each id: once 3 of 5 are spent, another talent for 3 is out
			// of reach.
			auto *talent = CSV::achievement_role_skill_content::Find(id);
			if (!talent || std::ranges::count(PlayerData::Me->TalentSkillList, id) ||
			    talent->skill_study_point() > PlayerData::GetHero()->TalentPoint)
				continue;
			Tap(Format("TalentSkillPanel/SkillList/Viewport/Content/{0}/Button", id));
			player.Note(Format("learns talent {0}", id));
		}
	}
	StayOn("AchievementPanel");
}

void ReadMail(Player &player) {
	Tap("MainPanel/UpRight/Set");
	Tap("SystemPanel/Game/Mail");
	Pass(2); // the service's come, too
	// The button is looked for again after each letter, so this ends with the last one or after
	// 30.
	for (int letters = 0; letters < MostTaps && See("MailPanel/Right/ReceiveBtn"); letters++) {
		Tap("MailPanel/Right/ReceiveBtn");
		if (See("SmallHintPanel/True")) Tap("SmallHintPanel/True");
		StayOn("MailPanel");
		player.Note("has read a letter");
	}
}

bool HasAchievements() { return TaskbarModule::IsHaveFinishTask() || TaskbarModule::IsHaveCanStudySkill(); }

} // namespace

bool Claims::IsOffered() {
	return See("MainPanel/RightDown/Achievement") && (HasAchievements() || MailSystem::MailBoxSystem::IsShowRedPoint());
}

bool Claims::Play(Player &player) {
	if (!HasAchievements()) return ReadMail(player), true;
	TakeAchievements(player);
	LearnTalents(player);
	return true;
}

bool Claims::IsGoalReached() { return !PlayerData::Me->TalentSkillList.empty(); }
