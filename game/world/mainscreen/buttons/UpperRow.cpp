#include "game/world/mainscreen/buttons/UpperRow.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/mainscreen/buttons/ButtonNames.h"

/// In the order in which they stand.
static constexpr const char *Buttons[] = {"Shop",         "DayTask",  "Codex", "Festival", "AccumulatedRecharge",
                                          "MuseumSignIn", "LimitShop"};

void UpperRow::Init() {
	for (const char *button : Buttons) Positions.push_back(At("UpLeft")->At(button)->LocalPos());
	InitHolidySet();
	Run(FollowCalendar());
	Run(FollowFestivals());
	SetSpecialBtnPostion();
}

void UpperRow::SetSpecialBtnPostion() {
	auto place = Positions.begin();
	for (const char *name : Buttons)
		if (NodeRef button = At("UpLeft")->At(name); button->Shown()) button->SetLocalPos(*place++);
}

/// During a festival the daily tasks are a part of it, and look like that.
void UpperRow::InitHolidySet() {
	int festival = ActivitiesModule::GetHappenHolidy();
	At("UpLeft/Festival")->Show(festival != 0);
	At("UpRight/FeastsGift")->Show(festival != 0);
	if (festival) Find<Image>("UpLeft/Festival/Icon")->sprite = LoadSprite::GetFestivalRes("Icon_" + AsText(festival));
	Find<Image>("UpLeft/DayTask/Icon")->sprite =
	    festival ? LoadSprite::GetDayAndWeekTaskRes("Icon_2") : LoadSprite::GetCommen("Round");
}

/// Festival and game pass wait until the tutorial has ended. A pass that is over takes its button along until the next
/// one begins.
Task UpperRow::FollowCalendar() {
	NodeRef festival = At("UpLeft/Festival"), codex = At("UpLeft/Codex");
	codex->Show(false);
	if (GuidePanel::Me) {
		festival->Show(false);
		co_await Until([] { return !GuidePanel::Me; });
		festival->Show(ActivitiesModule::GetHappenHolidy() != 0);
	}
	co_await NextFrame();
	for (;; co_await Seconds(1)) {
		ActivitiesModule::InitCodexMessage();
		codex->Show(ActivitiesModule::GetGamePassID() > 0);
	}
}

/// A game that stays open, or is put aside for weeks, sees one follow the other.
Task UpperRow::FollowFestivals() {
	for (int shown = ActivitiesModule::GetHappenHolidy();; co_await Seconds(1)) {
		int festival = ActivitiesModule::GetHappenHolidy();
		if (festival == shown || GuidePanel::Me) continue;
		shown = festival;
		InitHolidySet();
		ButtonNames::SetBtnName(*node);
	}
}
