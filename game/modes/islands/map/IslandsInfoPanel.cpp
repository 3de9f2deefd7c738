/*
 * Shows one island, with its holder, yield and times, and lets the player attack it, give it up or
 * look at its queue. Init sets the island and Refresh draws it, again whenever
 * IslandsPlunder::changed fires; Frame keeps up what changes with time alone and asks the service
 * for news. A tap on the main button goes to Occupy or to the retreat question. Occupy checks what
 * is known, asks the service, checks again and only then opens a line-up. Tries, places and
 * islands are read from the shared IslandsPlunder::Instance.
 */
#include "game/modes/islands/map/IslandsInfoPanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/snapshots/PlayerCard.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/modes/islands/ElimimateFightData.h"
#include "game/modes/islands/IslandRefusals.h"
#include "game/modes/islands/IslandYield.h"
#include "game/modes/islands/fight/IslandsPlunderSquarePanel.h"
#include "game/modes/islands/map/IslandsPlunderAddTimesPanel.h"
#include "game/modes/islands/map/IslandsPlunderCandidatePanel.h"
#include "game/modes/islands/map/IslandsPlunderGuidePanel.h"
#include "game/modes/islands/tiles/ElimimateLineUpPanel.h"
#include "game/save/TimeSystem.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/island_def.h"

#include <algorithm>
#include <cmath>

namespace IslandsPlunder {

COMPONENT_NAME(IslandsInfoPanel)
SCREEN(IslandsInfoPanel, .taps = Screen::Guided)

using NetServices::CodeOf;
namespace Codes = NetServices::Codes;

/// With what there is to tell.
static void Reload(int islandID, bool isLoading = true) {
	// The answer is not used here; the panel redraws through IslandsPlunder::changed.
	IslandsPlunder::Instance->GetIslandInfo(
	    islandID, 0, 1, 2, [](const Json &) {}, isLoading);
}

void IslandsInfoPanel::Created() {
	constexpr int Queue = 2959;
	SetText("Candidate/Text", Word(Queue));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Help", [] { Open<IslandsPlunderGuidePanel>(); });
	OnClick("True", [this] { OnClickTrue(); });
	OnClick("Candidate", [this] { OnClickCandidate(); });
	IslandsPlunder::changed->Add(*this, [this] { Refresh(); });
	UpdateChains::dateChanged->Add(*this, [this] { // the tries of another day
		if (island) Reload(island->id);
	});
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { // cards bring more tries and places
		if (island) Reload(island->id, false);
	});
}

void IslandsInfoPanel::Init(std::shared_ptr<Island> shown) {
	island = std::move(shown);
	// What is shown counts as fresh from now, so Frame first asks by itself after 600 seconds.
	toldAt = Clock::Real();
	Refresh();
}

void IslandsInfoPanel::Refresh() {
	enum : int { Attack = 2833, GiveUp = 2834 };
	// Changes can be announced before Init has set an island, and ShowYield reads the table row
	// without a test of its own.
	if (!island || !island->Row()) return;
	SetText("Title", island->Name());
	Find<Image>("State/Island")->sprite = PictureOf(*island);
	ShowState();
	ShowYield();
	SetText("Times", TimesText());
	SetText("Times2", PlacesText());
	SetText("True/Text", Word(island->IsOwn() ? GiveUp : Attack));
}

void IslandsInfoPanel::ShowState() {
	constexpr int Free = 2832;
	// An island that nobody holds is still not free while somebody is fighting for it.
	bool isFree = !island->IsHeld() && island->occupyingUserID == Island::Nobody;
	At("State/1")->Show(isFree);
	At("State/2")->Show(!isFree);
	SetText("State/1/Text", Word(Free));
	ShowMark();
	bool hasHead = !island->plunderHead.IsNull();
	At("State/2/Icon")->Show(hasHead);
	if (hasHead)
		PlayerCard::ShowHead(At("State/2/Icon"), {.head = island->plunderHead["head"].Int(),
		                                          .frame = island->plunderHead["headRing"].Int()});
	SetText("State/2/Nickname", island->IsHeld() ? DescFormat::GetDesc(island->plunderNickname) : "");
	SetText("State/2/Combat", island->IsHeld() ? CombatText(*island, island->combat) : "");
	// Frame fills this in while the island is held; clearing it here removes the time of a former
	// holder.
	SetText("State/2/Time", "");
}

void IslandsInfoPanel::ShowMark() {
	enum : int { Taken = 2836, FoughtFor = 2837, Protected = 2898, IsAwaited = 9502 };
	bool isAwaited = island->isAwaited && !island->IsOwn(); // else the map has told it already
	// The order matters: a result still awaited hides the rest, and protection is looked at only
	// for a held island. A free island would read as fought for, but ShowState has hidden this
	// part then.
	SetText("State/2/State/Text", Word(isAwaited               ? IsAwaited
	                                   : !island->IsHeld()     ? FoughtFor
	                                   : island->IsProtected() ? Protected
	                                                           : Taken));
	const Sprite *mark = island->GetStateSprite();
	At("State/2/State")->Show(mark);
	if (mark) Find<Image>("State/2/State/Image")->sprite = mark;
}

// In the special channel the number is a time in milliseconds, so 12500 is shown as 12.5 seconds;
// elsewhere it is the strength. A negative number shows nothing.
std::string IslandsInfoPanel::CombatText(const Island &island, int combat) {
	enum : int { Time = 3198 };
	if (combat < 0) return "";
	if (island.channel != IslandsPlunder::SpecialChannelID)
		return Word(Words::Strength) + Word(Words::Colon) + AsText(combat);
	return Word(Time) + Word(Words::Colon) + AsText(combat / 1000.0) + Word(Words::SecondsUnit);
}

const Sprite *IslandsInfoPanel::PictureOf(const Island &island) {
	// The last three digits choose the picture, so islands 3012 and 4012 share Island_12.
	return LoadSprite::GetIslandsPlunder(Format("Island_{0}", island.id % 1000));
}

std::string IslandsInfoPanel::TimesText() {
	constexpr int Tries = 2841;
	return Format("{0}{1}{2}/{3}", Word(Tries), Word(Words::Colon),
	              IslandsPlunder::Instance->userIslandInfo.dayResidueTimes,
	              IslandsPlunder::Instance->GetDayResidueTimes());
}

// Places in queues count as well: two islands held and one waited for, with a limit of 4, read
// 3/4.
std::string IslandsInfoPanel::PlacesText() {
	constexpr int Held = 2846;
	return Format("{0}{1}{2}/{3}", Word(Held), Word(Words::Colon),
	              IslandsPlunder::Instance->userIslandInfo.PlacesTaken(),
	              IslandsPlunder::Instance->userIslandInfo.occupyLimit);
}

void IslandsInfoPanel::ShowYield() {
	enum : int { Minutes = 2729, Protection = 2835, Stay = 2839, Rate = 2890, Extras = 2945 };
	const CSV::island_def &row = *island->Row();
	auto show = [this](const char *list, int type, int id, int count, std::string text) {
		NodeRef item = Util::CloneObj(At("Assets/Item"), At(Format("Assets/{0}/Viewport/Content", list)));
		item->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(type, id);
		item->Find<Text>("Num")->text = std::move(text);
		item->Find<Button>("")->click.Set([=] { PropInfoPanel::Show(type, id, count); });
	};
	// Refresh runs again and again, so the old items have to go before new ones are cloned.
	for (const char *list : {"Scroll View", "Scroll View2"})
		Util::RemoveChildren(At(Format("Assets/{0}/Viewport/Content", list)));
	SetText("Assets/Text", Format(Word(Rate), IslandYield::RateOf(island->id)));
	// The same rate stands in the heading, so the amounts below it match.
	for (const auto &item : IslandYield::Goods(island->id, IslandYield::RateOf(island->id)))
		show("Scroll View", item->Type, item->ID, item->Num, AsText(item->Num));

	// The first entry decides: with an empty list, or a first type of 0, the whole section is
	// hidden.
	bool hasExtras = !row.other_drop_type().empty() && row.other_drop_type()[0] > 0;
	At("Assets/Text2")->Show(hasExtras);
	At("Assets/Scroll View2")->Show(hasExtras);
	SetText("Assets/Text2", Format(Word(Extras), row.drop_time()));
	int sum = 0;
	for (int weight : row.probability()) sum += weight;
	// The shorter of the two lists sets the end, so neither is read past its last entry.
	for (int i = 0; hasExtras && i < std::min(row.other_drop_type().size(), row.probability().size()); i++) {
		// Rounded to two decimals: weights 1 and 2 give 33.33% and 66.67%. Weights that add up to
		// 0 give 0% instead of a division by zero.
		double percent = sum > 0 ? std::nearbyint(row.probability()[i] * 10000.0 / sum) / 100 : 0;
		if (auto item = IslandYield::OtherDrop(island->id, i))
			show("Scroll View2", item->Type, item->ID, item->Num, AsText(percent) + "%");
	}
	SetText("Assets/Time", Format("{0}{1}{2}{3}  {4}{1}{5}{3}", Word(Stay), Word(Words::Colon), row.occupy_time(),
	                              Word(Minutes), Word(Protection), row.protect_time()));
}

/// Who waits there can still look, and leave, when nobody may join any more.
static bool HasQueue(const Island &island) {
	const auto &plunder = *IslandsPlunder::Instance;
	// With openCandidate off, the queue is closed even to those who wait in it.
	return plunder.openCandidate && (island.IsProtected() || plunder.userIslandInfo.WaitsFor(island.id));
}

// Does what no event announces: asks for news now and then, sets the buttons, and counts the time
// of a stay. The part below the IsHeld test needs a holder, since it counts from plunderTime.
void IslandsInfoPanel::Frame() {
	constexpr int HeldFor = 2840, ShownAfter = 5;
	constexpr double GoodFor = 600; // seconds
	if (!island || !island->Row()) return;
	if (Clock::Real() - toldAt >= GoodFor) { // somebody may have taken it, above all while the device slept
		// Set before the request, so a failed one is repeated after 600 seconds and not in the
		// next frame.
		toldAt = Clock::Real();
		Reload(island->id, false);
	}
	At("Candidate")->Show(HasQueue(*island));
	// Worked out anew each frame because protection and the truce end by the clock.
	ShowAsReady(At("True"), CanBeTaken());
	if (!island->IsHeld()) return;
	ShowMark(); // protection ends by itself
	// The table gives minutes and the clock seconds: a stay of 480 minutes is 28800 seconds.
	double held = TimeFormat::GetNowSecondsTime() - island->plunderTime, whole = island->Row()->occupy_time() * 60;
	std::string time = TimeFormat::GetTimeFormat_3(int64_t(std::min(held, whole)),
	                                               TimeUnit::Hour + TimeUnit::Minute + TimeUnit::Second, "", 3, false);
	// The time stops at the full stay and is shown for five seconds more. With 28800 seconds, it
	// still reads eight hours at 28803 and is gone at 28805.
	SetText("State/2/Time", held < whole + ShownAfter ? Word(HeldFor) + Word(Words::Colon) + time : "");
	if (held > whole) UpdateIslandInfo();
}

// Frame calls this in each frame once a stay has run out, so askAgainAt holds the requests apart.
// The long pause is set before asking and covers a failure or a missing answer; only a good answer
// shortens it to five seconds.
void IslandsInfoPanel::UpdateIslandInfo() {
	constexpr double Pause = 5, AfterFailure = 60; // seconds
	if (Clock::Real() < askAgainAt) return;
	askAgainAt = Clock::Real() + AfterFailure;
	IslandsPlunder::Instance->GetIslandInfo(
	    island->id, 0, 1, 2,
	    [self = Ref(this)](const Json &answer) {
		    if (self && CodeOf(answer) == Codes::Done) self->askAgainAt = Clock::Real() + Pause;
	    },
	    true);
}

// Taking it

void IslandsInfoPanel::OnClickTrue() {
	if (!island) return;
	if (island->IsOwn()) return OnClickRetreat();
	bool isSpecial = island->channel == IslandsPlunder::SpecialChannelID;
	// The special channel is fought for with tiles, so it needs a challenge type of its own.
	OnClickOccupy(island, isSpecial ? ChallengeType::TileAttack : ChallengeType::Attack);
}

namespace {

enum : int {
	NoTryLeft = 2844,
	NoPlaceLeft = 2845,
	IsProtected = 2847,
	FoughtFor = 2849,
	Truce = 2891,
	Elsewhere = 2944,
	StillAwaited = 9503
};
constexpr int TruceEnds = 6; ///< an hour

bool IsElsewhere(const Island &island, const std::vector<int> &islands) {
	// An id holds its channel in front of the last three digits: 3012 is in channel 3. One island
	// in a different channel is enough for true.
	return std::ranges::any_of(islands, [&](int id) { return id / 1000 != island.channel; });
}

/// A text; 0 when nothing that is known of the island keeps him from it.
int WhyNotNow(const Island &island, ChallengeType type) {
	// AwaitsResult does not depend on this island, so one open result holds up attacks on the
	// others too.
	if (island.isAwaited || IslandsPlunder::Instance->AwaitsResult()) return StillAwaited;
	// Protection stops an attack but not a place in the queue, which HasQueue offers during that
	// very time.
	if (!IsForQueue(type) && island.IsProtected()) return IsProtected;
	if (island.occupyingUserID != Island::Nobody) return FoughtFor;
	// Hours 0 to 5 are refused; from 6 on the result is 0.
	return TimeFormat::GetNowHour() < TruceEnds ? Truce : 0;
}

void OpenLineUp(const std::shared_ptr<Island> &island, ChallengeType type) {
	if (island->channel != IslandsPlunder::SpecialChannelID) {
		if (auto lineUp = Open<IslandsPlunderSquarePanel>()) lineUp->Init(island, type);
		return;
	}
	// The tile game's data has to be set to this island before its line-up opens.
	ElimimateFightData::Instance->InitElimimateIslanderData(island);
	if (auto lineUp = Open<ElimimateLineUpPanel>()) lineUp->Init(island, type);
}

} // namespace

// On his own island the button gives it up, which nothing here forbids. Missing tries or places do
// not count against the button, since Occupy may have to ask about them or offer more.
bool IslandsInfoPanel::CanBeTaken() const { return island->IsOwn() || !WhyNotNow(*island, ChallengeType::Attack); }

void IslandsInfoPanel::OnClickOccupy(std::shared_ptr<Island> island, ChallengeType type) {
	Occupy(island, type, false);
}

/// A stay that has ended behind this screen leaves a place, and may have been the last one in other waters; a card that
/// he has just bought brings tries. So nobody is refused for his own islands, or sold a place or a try, before the
/// service has been asked.
void IslandsInfoPanel::Occupy(std::shared_ptr<Island> island, ChallengeType type, bool isTold) {
	const UserIslandInfo &info = IslandsPlunder::Instance->userIslandInfo;
	if (int refusal = WhyNotNow(*island, type)) return Toast(refusal);
	bool isElsewhere = IsElsewhere(*island, info.occupyed) || IsElsewhere(*island, info.candidate);
	// The service is asked first only when the known numbers would refuse him. With 3 of 3 places
	// taken, a stay that has ended may leave 2 on the second pass, and he goes on. That pass has
	// isTold set, so it cannot ask again in a circle.
	if (!isTold && (isElsewhere || info.dayResidueTimes < 1 || info.PlacesTaken() >= info.occupyLimit)) {
		auto told = [=](const Json &answer) {
			CodeOf(answer) == Codes::Done ? Occupy(island, type, true) : Refusals::TellCode(answer);
		};
		return IslandsPlunder::Instance->GetIslandInfo(island->id, 0, 1, 2, told, true);
	}
	// Comes before the offers, because another try or place would not help him here.
	if (isElsewhere) return Toast(Elsewhere);
	if (info.dayResidueTimes < 1) {
		if (auto offer = Open<IslandsPlunderAddTimesPanel>()) offer->Init_AddDayFightTimes();
		return Toast(NoTryLeft);
	}
	if (info.PlacesTaken() >= info.occupyLimit) {
		if (auto offer = Open<IslandsPlunderAddTimesPanel>()) offer->Init_OccupyLimit();
		return Toast(NoPlaceLeft);
	}
	// Even when all checks have passed, the island is asked for once more, as its state may be
	// older than this tap.
	auto answered = [=](const Json &answer) {
		if (CodeOf(answer) != Codes::Done) return Refusals::TellCode(answer);
		// The answer's clock is in milliseconds; it is brought to seconds and moved to the zone
		// before the hour is taken. This judges the truce by the time in the answer, after
		// WhyNotNow has used TimeFormat's.
		if (answer.Has("curTime") &&
		    DateTime::From(answer["curTime"].Double() / 1000 + TimeSystem::ZoneAhead).hour < TruceEnds)
			return Toast(Truce);
		if (int refusal = WhyNotNow(*island, type)) return Toast(refusal); // somebody else was quicker
		OpenLineUp(island, type);
	};
	IslandsPlunder::Instance->GetIslandInfo(island->id, 0, 0, 1, answered, true);
}

// Giving it up

void IslandsInfoPanel::OnClickRetreat() {
	constexpr int ReallyLeave = 2848;
	if (auto question = Open<SmallHintPanel>())
		question->Init_2(Word(Words::Note), Word(ReallyLeave), Word(Words::OK), Word(Words::Cancel),
		                 [self = Ref(this)] {
			                 // The panel may have closed while the question was open.
			                 if (self) self->ConfirmEvacuate();
		                 });
}

void IslandsInfoPanel::ConfirmEvacuate() {
	enum : int { ComesHome = 2842, OnItsWay = 2843 };
	static constexpr std::string_view IsNotHis = "10001"; // any more
	// The id is copied, so the island can be loaded again even when the panel has gone.
	IslandsPlunder::Instance->CancelIslandOccupy(island->id, [self = Ref(this), id = island->id](const Json &answer) {
		// The panel stays open here, to show who has the island now.
		if (CodeOf(answer) == IsNotHis) return Reload(id);
		auto close = [self] {
			if (self) LoadPanel::ClosePanel(self->node);
		};
		// A refusal gets close as its follow-up, whereas the accepted cases below call it
		// directly.
		if (!Refusals::MayFight(answer)) return Refusals::TellCode(answer, close);
		// An answer that MayFight accepts without being Done is told as OnItsWay.
		Toast(CodeOf(answer) == Codes::Done ? ComesHome : OnItsWay);
		close();
	});
}

void IslandsInfoPanel::OnClickCandidate() {
	// Frame sets whether the button shows, and the queue may have closed since; the tap then does
	// nothing.
	if (!HasQueue(*island)) return;
	IslandsPlunder::Instance->GetCandidateInfo(island->id, [island = island](const Json &answer) {
		constexpr std::string_view Closed = "30000";
		if (answer.IsNull()) return;
		if (CodeOf(answer) == Closed) return Toast(Truce);
		if (CodeOf(answer) != Codes::Done) return Refusals::TellCode(answer);
		// Has to come before IsHeld is asked, so that the test sees the island as the answer
		// describes it. If nobody holds it any more, no queue is opened.
		IslandsPlunder::Instance->Take(*island, answer);
		auto queue = island->IsHeld() ? Open<IslandsPlunderCandidatePanel>() : Ref<IslandsPlunderCandidatePanel>();
		if (queue) queue->Init(island);
	});
}

} // namespace IslandsPlunder
