/*
 * Turns a wheel whose outcome is settled before it moves: Init is told which spin wins, and
 * EndSpin compares that number with the count of spins done. A press runs Spin, which turns the
 * picture frame by frame and hands over to EndSpin; the way out through OnClickRet may finish a
 * spin at once instead. The counts lie in a shared TurntableSpins, so they outlive the panel. Each
 * way of closing here goes through Close, with one of the two callbacks.
 */
#include "game/modes/minigames/CommonTurntablePanel.h"

#include "engine/base/Random.h"
#include "engine/ui/Image.h"
#include "game/app/Log.h"
#include "game/app/Util.h"
#include "game/modes/minigames/TimedGame.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/ui/Toast.h"
#include "game/world/clock/TimeSchedule.h"

namespace MiniGame_Common {

COMPONENT_NAME(CommonTurntablePanel)

namespace {

enum : int { SpinsDone = 1152, SpinsLeft = 1598, Miss = 1722, PaidSpin = 9500, SpinAgain = 17940 };
constexpr int MostSpins = 11;
constexpr float HubRadius = 30, PrizeInset = 44;

} // namespace

void CommonTurntablePanel::Created() {
	OnClick("True", &CommonTurntablePanel::OnButtonClick);
	OnClick("Ret", &CommonTurntablePanel::OnClickRet);
}

int CommonTurntablePanel::DrawWinningSpin(int cellNum) {
	// Every round stands for one spin, which wins on a 0. After 11 misses the result is 12, one
	// past the last spin.
	int spin = 1;
	while (spin <= MostSpins && Random::Range(0, std::max(cellNum, 1)) != 0) spin++;
	return spin;
}

void CommonTurntablePanel::Init(int cells, Action finish, Action close, int spin, Shared<TurntableSpins> done) {
	cellNum = cells;
	winningSpin = spin;
	spins = std::move(done);
	FinishCallback = std::move(finish);
	CloseCallback = std::move(close);
	if (cellNum < 1) {
		Log::Error("a turntable cannot have {0} sectors", cellNum);
		return OnClose();
	}
	ShowSpins();
	CreateTurntable();
}

/// The winning sector between its two lines, and the prize in it.
void CommonTurntablePanel::CreateTurntable() {
	constexpr int FromTop = 2;
	// Half a sector in degrees. With 8 sectors it is 22.5, and the lines stand at 67.5 and 112.5,
	// on both sides of the top at 90.
	float half = 180 / float(cellNum);
	NodeRef lines = At("Turntable/Lines");
	Util::RemoveChildren(lines);
	for (float direction : {90 - half, 90 + half}) {
		NodeRef line = Util::CloneObj(At("Turntable/LineObj"), lines);
		line->size.x = Radius - HubRadius;
		// The line is placed by its middle: with a radius of 190 it is 160 long and centred at
		// 110, and so reaches from the hub at 30 to the rim.
		line->SetLocalPos(Util::GetRoundPoint({}, (HubRadius + Radius) / 2, direction));
		line->angles.z = direction;
	}
	NodeRef prize = Util::CloneObj(At("Turntable/IconObj"), lines);
	prize->name = "0";
	prize->SetLocalPos({0, Radius - PrizeInset});
	auto sector = Find<Image>("Turntable/SpecialArea");
	sector->fill = {Fill::Way::Round, 1 / float(cellNum), FromTop};
	// The filling starts at the top; half a sector of turning brings its middle there.
	sector->node->angles.z = half;
}

void CommonTurntablePanel::OnButtonClick() {
	if (spinning.Running()) return;
	if (cellNum < 1 || spins->Done >= MostSpins) return OnClose();
	if (!spins->IsOneLeft()) return OfferAnotherSpin();
	spinning = Run(Spin());
}

/// A spin that turns, or that was bought and not taken, is at its end at once, with what it brings.
void CommonTurntablePanel::OnClickRet() {
	// The free first spin does not count as bought, so a player who has not spun yet is asked
	// before he leaves.
	bool isBought = spins->Done > 0 && spins->IsOneLeft();
	if (spinning.Running() || isBought) {
		// The task has to stop first, or it would reach EndSpin as well and count the spin twice.
		// Done has not changed yet, so NextSpin gives the same outcome again.
		Stop(spinning);
		constexpr float Frame = 1 / 60.f;
		TurntableSpin spin = NextSpin();
		while (!spin.HasStopped()) spin.Turn(Frame);
		At("Turntable/Image")->angles.z = spin.Angle();
		return EndSpin();
	}
	if (cellNum < 1 || spins->Done >= MostSpins) return OnClose();
	TimedGame::AskToLetGo([self = Ref(this)] {
		if (self) self->OnClose();
	});
}

/// Whoever turns it down is on his way out, and is asked like everybody else.
void CommonTurntablePanel::OfferAnotherSpin() {
	auto offer = Open<AdFunctionPanel>();
	if (!offer) return OnClose();
	offer->HoldTime();
	// Holds the counts themselves, so a spin that was paid for is booked even if the panel is gone
	// by then.
	auto accepted = [self = Ref(this), spins = spins] {
		spins->Bought++;
		if (TimeSchedule::Me) TimeSchedule::Me->NeedSaveFile();
		if (self && !self->spinning.Running()) self->spinning = self->Run(self->Spin());
	};
	auto declined = [self = Ref(this)] {
		if (self && !self->spinning.Running()) self->OnClickRet();
	};
	offer->Init(AdvertisementType::小游戏轮盘, accepted, declined);
}

TurntableSpin CommonTurntablePanel::NextSpin() const { return {cellNum, spins->Done + 1 == winningSpin}; }

Task CommonTurntablePanel::Spin() {
	TurntableSpin spin = NextSpin();
	while (!spin.HasStopped()) {
		co_await NextFrame();
		spin.Turn(Clock::Step());
		At("Turntable/Image")->angles.z = spin.Angle();
	}
	EndSpin();
}

void CommonTurntablePanel::EndSpin() {
	// Counts first, then compares: with a winningSpin of 3 and 2 done, this is the third and wins.
	bool wins = ++spins->Done == winningSpin;
	ShowSpins();
	wins ? Close(FinishCallback) : Toast(Miss);
}

void CommonTurntablePanel::ShowSpins() {
	SetText("LuckyDrawTimes", Word(SpinsDone) + AsText(spins->Done));
	if (spins->Done == 0) return; // the first one is free
	SetText("True/Text", Word(spins->Done >= MostSpins ? Words::OK : spins->IsOneLeft() ? PaidSpin : SpinAgain));
	SetText("True/Times", Word(SpinsLeft) + AsText(MostSpins - spins->Done));
}

void CommonTurntablePanel::Close(const Action &callback) {
	// The callback is a member of this panel, so it runs before the panel is closed.
	if (callback) callback();
	LoadPanel::ClosePanel(node);
}

} // namespace MiniGame_Common
