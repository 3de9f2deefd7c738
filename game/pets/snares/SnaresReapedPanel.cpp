/*
 * Plays out the result of a snare, from the shaking to the pet or the consolation. Init asks
 * SnareResults::Begin for the stage, then shows the failure page, starts Reveal, or closes and
 * calls the boss. Reveal ends in the success page, a mini game or a lost pet. Nothing is handed
 * out while a page is showing: OnClose does that, and chooses by the view that was open, so view
 * has to match what is on screen.
 */
#include "game/pets/snares/SnaresReapedPanel.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Punctuation.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/minigames/TimedGame.h"
#include "game/pets/house/BuddyCabinInfoPanel.h"
#include "game/pets/snares/PetSnares.h"
#include "game/pets/snares/SnareMiniGames.h"
#include "game/pets/snares/SnareSlots.h"
#include "game/pets/snares/SnaresBossPanel.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/pets/widgets/PetPortrait.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/ui/Toast.h"
#include "tables/pet_def.h"

COMPONENT_NAME(SnaresReapedPanel)

namespace {

enum : int {
	GotAway = 1491,
	ComesAlong = 1494,
	NothingElse = 1496,
	IsEmpty = 1589,
	TryAgain = 1590,
	Escapes = 3381,
	Escaped = 10860
};

// Entry 0 is for frame 1. The 13 frames take 3 seconds together.
constexpr float FrameSeconds[] = {0.1f, 0.2f, 0.1f, 0.2f, 0.1f, 0.2f, 0.1f, 0.2f, 0.5f, 0.1f, 0.1f, 0.1f, 1};
constexpr int CountdownSeconds = 3;

// Whether the pet runs is known before the animation starts, and each outcome has its own
// pictures.
const Art &ArtOf(const Snares &snares) {
	return snares.petIsRun ? LoadSprite::GetPetCaptureFailAnimation : LoadSprite::GetPetCaptureSucAnimation;
}

} // namespace

void SnaresReapedPanel::Created() {
	OnClick("Frame/Success/True", &SnaresReapedPanel::OnClose);
	OnClick("Frame/Failure/True", &SnaresReapedPanel::OnClose);
	OnClick("Frame/Ret", &SnaresReapedPanel::OnClose);
	OnClick("Frame/Success/Pet", [this] {
		if (auto page = Open<BuddyCabinInfoPanel>()) page->Init(snares->PetList.at(0)->ID);
	});
}

void SnaresReapedPanel::Init(int trap_id) {
	using enum SnareResults::Stage;
	// A reveal left over from an earlier Init must not go on with the new snare.
	StopAll();
	TrapID = trap_id;
	auto stage = SnareResults::Begin(TrapID);
	// Has to follow Begin, which removes a damaged snare. The pointer is then null, and the Gone
	// path does not use it.
	snares = SnareSlots::Find(TrapID);
	if (stage == Empty) return ShowFailure();
	if (stage == SnareResults::Stage::Caught) return void(Run(Reveal()));
	// Gone and Boss skip OnClose, as there is no page whose result it could settle.
	LoadPanel::ClosePanel(node);
	if (stage == Boss) CallBoss();
}

void SnaresReapedPanel::Show(View next) {
	view = next;
	At("Frame")->Show(view == View::Success || view == View::Failure);
	At("Frame/Success")->Show(view == View::Success);
	At("Frame/Failure")->Show(view == View::Failure);
	At("Animation")->Show(view == View::Animation);
}

void SnaresReapedPanel::ShowSuccess() {
	Show(View::Success);
	int petID = snares->PetList.at(0)->ID;
	SetText("Frame/Title", Word(Words::Caught));
	Find<PetPortrait>("Frame/Success/Pet")->ShowSpecies(petID);
	if (auto *species = CSV::pet_def::Find(petID)) {
		constexpr float HalfAStar = 13, HalfTheWord = 62; // with the gap between them
		// Each star moves the row left by half its width, so that word and stars stay centred
		// together: three stars give -62 - 39 = -101.
		At("Frame/Success/Stars")->offset.x = -HalfTheWord - HalfAStar * float(species->star_level());
	}
	SetText("Frame/Success/Hint", Format(Word(ComesAlong), PetTexts::Name(petID)));
	// Only shown here. KeepPet gives them to the player when the page is closed.
	auto extras = PetSnares::SnaresExtraDrop(*snares);
	Find<RewardList>("Frame/Success/Drops")->Show(extras);
	SetText("Frame/Success/Null", extras.empty() ? Word(NothingElse) : "");
}

void SnaresReapedPanel::ShowFailure() {
	Show(View::Failure);
	SetText("Frame/Title", Word(GotAway));
	// Asked for the scene where the snare was set, not for where the hero is now. If nobody there
	// can be caught yet, trying again is not suggested.
	bool mayCatch = PetSnares::MayCatch(snares->ID, snares->SceneID);
	SetText("Frame/Failure/Desc", Word(IsEmpty) + "\n" + Word(mayCatch ? int(TryAgain) : PetWords::AllStillLocked));
	// TakeFailDrops hands these out when the page is closed.
	Find<RewardList>("Frame/Failure/Drops")->Show(PetSnares::SnaresFailDrop(*snares));
}

// The snare shakes

Task SnaresReapedPanel::Reveal() {
	Show(View::Animation);
	SetText("Animation/Hint", "");
	At("Animation/Word")->Show(false);
	co_await PlayFrames();
	co_await DropWord();
	if (!snares->petIsRun) {
		ShowSuccess();
	} else if (SnareResults::GetsSecondChance()) {
		co_await PlayForPet();
	} else {
		// On the player's first result the pet is simply gone. OnClose finds the Animation view
		// and calls Finish, whose count brings a second chance next time.
		Toast(Escaped);
		OnClose();
	}
}

Task SnaresReapedPanel::PlayFrames() {
	auto picture = Find<Image>("Animation/Picture");
	int number = 1;
	for (float seconds : FrameSeconds) {
		const Sprite *frame = ArtOf(*snares)(number++);
		// A set with fewer pictures just ends the shaking sooner.
		if (!frame) break;
		picture->sprite = frame;
		picture->NativeSize();
		co_await Seconds(seconds);
	}
}

/// It falls from the upper edge to the middle in a second, and fades in meanwhile.
Task SnaresReapedPanel::DropWord() {
	constexpr float BelowEdge = 50, Pause = 0.1f;
	auto word = Find<Image>("Animation/Word");
	word->sprite = ArtOf(*snares)("word");
	word->node->Show(word->sprite);
	// Measured from the middle: a canvas 1080 high gives 490, and halfway through the fall the
	// word is at 245 and half visible.
	float top = Canvas::Size().y / 2 - BelowEdge;
	for (float part = 0; part < 1;) {
		// The cap makes the last step land on exactly 1, so the word ends in the middle and fully
		// visible even after a long frame.
		part = std::min(part + Clock::Step(), 1.0f);
		word->color.a = part;
		word->node->SetLocalPos({0, top * (1 - part)});
		co_await NextFrame();
	}
	co_await Seconds(Pause);
}

// The pet runs

/// A game that does not open, or goes without an answer, is lost.
Task SnaresReapedPanel::PlayForPet() {
	if (!SnareResults::HasTryLeft(*snares)) co_return Lose();
	for (int left = CountdownSeconds; left > 0; left--) {
		SetText("Animation/Hint", Word(Escapes) + Punctuation::Bracketed(Format("{0}s", left)));
		co_await RealSeconds(1);
	}
	SetText("Animation/Hint", "");
	auto game = SnareResults::DrawMiniGame(*snares);
	if (!game) co_return Lose();
	// An answer counts only while the dialog exists and still shows the animation. Win and Lose
	// both leave that view, so the first answer is the only one that takes effect.
	auto answer = [this](void (SnaresReapedPanel::*act)()) {
		return [self = Ref(this), act] {
			if (self && self->view == View::Animation) ((*self).*act)();
		};
	};
	auto panel = SnareMiniGames::Start(*game, answer(&SnaresReapedPanel::Win), answer(&SnaresReapedPanel::Lose));
	int counted = 0;
	// Waits frame by frame until the game's panel is closed. An empty name skips the loop and
	// leads to the loss below.
	while (!panel.empty() && LoadPanel::PanelIsActive(panel)) {
		auto timed = LoadPanel::GetPanelTrans(panel)->Get<TimedGame>();
		// Begun() above the count means that the time was started once more. The first start
		// passes false, and the later ones pass true because counted is above 0 by then.
		if (timed && timed->Begun() > counted) SnareResults::CountTry(*snares, counted++ > 0);
		co_await NextFrame();
	}
	// The view is still Animation only if the game closed without an answer.
	if (view == View::Animation) Lose();
}

void SnaresReapedPanel::Win() {
	// Clears petIsRun, without which KeepPet would refuse the pet when the page is closed.
	SnareResults::WinBack(*snares);
	ShowSuccess();
}

void SnaresReapedPanel::Lose() {
	Toast(Escaped);
	// The drops come only through this offer, since OnClose just calls Finish for the Animation
	// view.
	SnareResults::OfferFailDrops(*snares);
	OnClose();
}

// The end

void SnaresReapedPanel::OnClose() {
	// The view is cleared before anything else, so a second call finds None and settles nothing
	// twice.
	View shown = std::exchange(view, View::None);
	LoadPanel::ClosePanel(node);
	// KeepPet is true only when a boss comes. Otherwise it has freed the slot itself.
	if (shown == View::Success && SnareResults::KeepPet(TrapID)) CallBoss();
	if (shown == View::Failure) SnareResults::TakeFailDrops(TrapID);
	if (shown == View::Animation) SnareResults::Finish(TrapID);
}

void SnaresReapedPanel::CallBoss() {
	// The boss dialog shares the snare, which therefore lasts after this dialog is closed.
	if (auto boss = Open<SnaresBossPanel>()) boss->Init(snares);
}
