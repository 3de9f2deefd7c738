#include "game/modes/minigames/CommonTurntablePanel.h"

#include "engine/base/Random.h"
#include "engine/ui/Image.h"
#include "game/app/Log.h"
#include "game/app/Util.h"
#include "game/modes/minigames/TurntableSpin.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/ui/Toast.h"

namespace MiniGame_Common {

COMPONENT_NAME(CommonTurntablePanel)

namespace {

enum : int { SpinsDone = 1152, SpinsLeft = 1598, Miss = 1722, SpinAgain = 3377 };
constexpr int MostSpins = 11;
constexpr float HubRadius = 30, PrizeInset = 44;

} // namespace

void CommonTurntablePanel::Created() {
	OnClick("True", &CommonTurntablePanel::OnButtonClick);
	OnClick("Ret", &CommonTurntablePanel::OnClose);
}

int CommonTurntablePanel::DrawWinningSpin(int cellNum) {
	int spin = 1;
	while (spin <= MostSpins && Random::Range(0, std::max(cellNum, 1)) != 0) spin++;
	return spin;
}

void CommonTurntablePanel::Init(int cells, Action finish, Action close, int spin) {
	cellNum = cells;
	winningSpin = spin;
	FinishCallback = std::move(finish);
	CloseCallback = std::move(close);
	if (cellNum < 1) {
		Log::Error("a turntable cannot have {0} sectors", cellNum);
		return OnClose();
	}
	SetText("LuckyDrawTimes", Word(SpinsDone) + "0");
	CreateTurntable();
}

/// The winning sector between its two lines, and the prize in it.
void CommonTurntablePanel::CreateTurntable() {
	constexpr int FromTop = 2;
	float half = 180 / float(cellNum);
	NodeRef lines = At("Turntable/Lines");
	Util::RemoveChildren(lines);
	for (float direction : {90 - half, 90 + half}) {
		NodeRef line = Util::CloneObj(At("Turntable/LineObj"), lines);
		line->size.x = Radius - HubRadius;
		line->SetLocalPos(Util::GetRoundPoint({}, (HubRadius + Radius) / 2, direction));
		line->angles.z = direction;
	}
	NodeRef prize = Util::CloneObj(At("Turntable/IconObj"), lines);
	prize->name = "0";
	prize->SetLocalPos({0, Radius - PrizeInset});
	auto sector = Find<Image>("Turntable/SpecialArea");
	sector->fill = {Fill::Way::Round, 1 / float(cellNum), FromTop};
	sector->node->angles.z = half;
}

void CommonTurntablePanel::OnButtonClick() {
	if (spinning.Running()) return;
	if (cellNum < 1 || UsedTimes >= MostSpins) return OnClose();
	if (UsedTimes > 0) return OfferAnotherSpin();
	spinning = Run(Spin());
}

/// An offer that cannot be made has been turned down.
void CommonTurntablePanel::OfferAnotherSpin() {
	auto offer = Open<AdFunctionPanel>();
	if (!offer) return OnClose();
	offer->HoldTime();
	auto accepted = [self = Ref(this)] {
		if (self && !self->spinning.Running()) self->spinning = self->Run(self->Spin());
	};
	auto declined = [self = Ref(this)] {
		if (self && !self->spinning.Running()) self->OnClose();
	};
	offer->Init(AdvertisementType::小游戏轮盘, accepted, declined);
}

Task CommonTurntablePanel::Spin() {
	TurntableSpin spin(cellNum, UsedTimes + 1 == winningSpin);
	while (!spin.HasStopped()) {
		co_await NextFrame();
		spin.Turn(Clock::Step());
		At("Turntable/Image")->angles.z = spin.Angle();
	}
	SetText("LuckyDrawTimes", Word(SpinsDone) + AsText(++UsedTimes));
	spin.Wins() ? Close(FinishCallback) : Missed();
}

void CommonTurntablePanel::Missed() {
	Toast(Miss);
	SetText("True/Text", Word(UsedTimes < MostSpins ? SpinAgain : Words::OK));
	SetText("True/Times", Word(SpinsLeft) + AsText(MostSpins - UsedTimes));
}

void CommonTurntablePanel::Close(const Action &callback) {
	if (callback) callback();
	LoadPanel::ClosePanel(node);
}

} // namespace MiniGame_Common
