/*
 * Shows the fights of one festival challenge and lets the player choose, begin or claim them.
 * InitChallenge settles which open fight is chosen, then has ShowFight draw each place, and runs
 * again when the choice changes or a fight of this kind ends. The choice lives in
 * ClickChallengeIndex, where a negative value means none.
 */
#include "game/modes/festivals/holiday/FestivalFightPage.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/encounters/FightType.h"
#include "game/fight/encounters/fight/EventFight.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/modes/festivals/FestivalPanel.h"
#include "game/modes/festivals/holiday/FestivalChallenge.h"
#include "tables/holiday_challenge_def.h"

COMPONENT_NAME(FestivalFightPage)

using Type = FestivalActivitiesType;

void FestivalFightPage::Created() {
	SetText("Fight/Text", Word(Words::Challenge));
	OnClick("Fight", [this] {
		if (ClickChallengeIndex >= 0) FestivalChallenge(challenge).Fight(ClickChallengeIndex);
	});
	EventFight::ended->Add(*this, [this](FightType type, bool) {
		// The outcome is not needed here, since the redraw reads each fight's state from the save.
		if (type == FightType::活动挑战) InitChallenge(challenge);
	});
	// Places are named from 1 and fights counted from 0: a click on Fights/1 chooses fight 0.
	for (int i = 0; i < FestivalChallenge::Most; i++)
		OnClick(Format("Fights/{0}", i + 1), [this, i] { OnClickItem(i); });
}

void FestivalFightPage::InitChallenge(int ShopID) {
	challenge = ShopID;
	FestivalChallenge fights(challenge);
	SetText("Name", FestivalModule::GetActivitiesName(int(Type::挑战), ShopID));
	SetText("Desc", FestivalModule::GetActivitiesDesc(int(Type::挑战), ShopID));
	auto isOpen = [&](int i) { return fights.IsUnlocked(i) && fights.State(i) == FestivalChallenge::Open; };
	// A choice that was just won is dropped, and the loop below takes the first open fight
	// instead. With fight 0 beaten and fight 1 open, the choice moves from 0 to -1 and then to 1.
	if (ClickChallengeIndex >= 0 && !isOpen(ClickChallengeIndex)) ClickChallengeIndex = -1;
	for (int i = 0; i < fights.Count() && ClickChallengeIndex < 0; i++)
		if (isOpen(i)) ClickChallengeIndex = i;
	// Drawn after the choice is settled, because ShowFight compares each index with it for the
	// mark.
	for (int i = 0; i < FestivalChallenge::Most; i++) ShowFight(i);
	At("Fight")->Show(ClickChallengeIndex >= 0);
}

void FestivalFightPage::ShowFight(int index) {
	constexpr int FirstPicture = 200006;
	FestivalChallenge fights(challenge);
	NodeRef place = At("Fights")->At(AsText(index + 1));
	place->Show(index < fights.Count());
	// Places beyond the last fight stop here, before anything is read for them.
	if (!place->Shown()) return;
	bool isUnlocked = fights.IsUnlocked(index);
	int state = fights.State(index);
	// A locked and an open fight each have a common picture; a won one has its own, such as 200008
	// for index 2.
	place->Find<Image>("Icon")->sprite =
	    LoadSprite::GetFestivalRes(!isUnlocked                        ? "UnLockIce"
	                               : state == FestivalChallenge::Open ? "UnFightIce"
	                                                                  : AsText(FirstPicture + index));
	bool isThere = isUnlocked && state == FestivalChallenge::Open;
	// The row can be read without a null test, because an unlocked fight implies that it exists.
	auto beast = isThere ? MonsterKind::Of(fights.Row()->challenge_monster_id()[size_t(index)], false) : std::nullopt;
	place->At("Beast")->Show(beast.has_value());
	if (beast) place->Find<Image>("Beast")->sprite = beast->Portrait();
	place->Find<Text>("Text")->text = !isUnlocked                            ? fights.UnlockDesc(index)
	                                  : state == FestivalChallenge::Beaten   ? Word(Words::Claim)
	                                  : state == FestivalChallenge::Rewarded ? Word(Words::Claimed)
	                                                                         : Word(Words::IsUnlocked);
	// Lit both for a fight still to be won and for a reward still to be claimed.
	place->At("RedPoint")->Show(isUnlocked && state != FestivalChallenge::Rewarded);
	place->At("Finish")->Show(isUnlocked && state == FestivalChallenge::Rewarded);
	place->At("Click")->Show(index == ClickChallengeIndex);
}

void FestivalFightPage::OnClickItem(int index) {
	constexpr int ToUnlock = 740;
	FestivalChallenge fights(challenge);
	// A locked fight only shows its reward and what unlocks it.
	if (!fights.IsUnlocked(index))
		return FestivalPanel::ShowRewards(fights.RewardID(index),
		                                  Word(ToUnlock) + Word(Words::Colon) + fights.UnlockDesc(index));
	if (fights.State(index) == FestivalChallenge::Open) {
		ClickChallengeIndex = index;
		// Redraws all places, since the mark has to leave the one chosen before.
		InitChallenge(challenge);
	} else if (fights.Claim(index) && *FestivalPanel::Me) {
		// Reached only after a successful claim, so clicking a fight already rewarded changes
		// nothing. The reward is given even when no panel is there to redraw.
		FestivalPanel::Me->ResetUI();
	}
}
