#include "game/ui/GameHintPanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/ui/effects/SuspensionMove.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"

#include <algorithm>

COMPONENT_NAME(GameHintPanel)

// Places are canvas units from the middle of the screen.
static constexpr int MaxSuspensionNum = 5, MostWaiting = 3;
static constexpr float SuspensionStartY = 100, SuspensionGap = 50;
static constexpr float StartX = 600, MarqueeSpeed = 50, CharacterWidth = 20;

void GameHintPanel::Created() {
	Me = this;
	SuspensionListTrans = At("SuspensionList");
	SuspensionTrans = At("Suspension");
	MarqueeTrans = At("Marquee");
	MarqueeText = Find<Text>("Marquee/Scroll View/Viewport/Content/Text");
}

void GameHintPanel::InitSuspension(std::string Desc) {
	if (Me) Me->Toast(std::move(Desc));
}

void GameHintPanel::InitMarquee(std::string info) {
	if (Me) Me->Announce(std::move(info));
}

void GameHintPanel::ClearSuspension() {
	if (Me) DeleteNoUsePanel::DeleteChild(Me->SuspensionListTrans, "");
}

// Toasts

void GameHintPanel::Toast(std::string Desc) {
	if (SuspensionDescList.empty() && SuspensionListTrans->Count() < MaxSuspensionNum) {
		CloneSuspension(Desc);
		return;
	}
	SuspensionDescList.push_back(std::move(Desc));
	if (SuspensionDescList.size() <= MostWaiting) return;
	for (const NodeRef &oldest : SuspensionListTrans->Children()) {
		if (oldest->Dying()) continue;
		SuspensionDestoryCallBack();
		oldest->Show(false);
		oldest->Remove();
		break;
	}
}

void GameHintPanel::CloneSuspension(const std::string &Desc) {
	int count = SuspensionListTrans->Count();
	if (count >= MaxSuspensionNum) return;
	int number = count == 0 ? 1 : ToInt(SuspensionListTrans->Child(count - 1)->name) + 1;
	float height = std::min(GetSuspensionPos(), SuspensionStartY);
	NodeRef toast = PanelUtil::CloneObj(SuspensionTrans, SuspensionListTrans);
	toast->name = AsText(number);
	toast->Find<Text>("Text")->text = Desc;
	toast->SetLocalPos({0, height});
	toast->Get<SuspensionMove>()->Init([self = Ref(this)] {
		if (self) self->SuspensionDestoryCallBack();
	});
}

float GameHintPanel::GetSuspensionPos() const {
	for (int number = MaxSuspensionNum; number > 0; number--)
		if (NodeRef toast = SuspensionListTrans->Child(AsText(number))) return toast->LocalPos().y - SuspensionGap;
	return SuspensionStartY;
}

void GameHintPanel::SuspensionDestoryCallBack() {
	for (int number = 1; number <= MaxSuspensionNum; number++)
		if (NodeRef toast = SuspensionListTrans->Child(AsText(number))) toast->name = AsText(number - 1);
	Run(waitCloneSuspension());
}

Task GameHintPanel::waitCloneSuspension() {
	co_await NextFrame(); // until then the one that leaves still takes its place
	if (SuspensionDescList.empty() || SuspensionListTrans->Count() >= MaxSuspensionNum) co_return;
	std::string next = std::move(SuspensionDescList.front());
	SuspensionDescList.pop_front();
	CloneSuspension(next);
}

// Announcements

void GameHintPanel::Announce(std::string info) {
	if (MarqueeTrans->Shown()) {
		MarqueeDescList.push_back(std::move(info));
		return;
	}
	MarqueeTrans->Show(true);
	MarqueeText->text = std::move(info);
	MarqueeText->node->SetLocalPos({StartX, MarqueeText->node->LocalPos().y});
}

void GameHintPanel::UpdateMarquee() {
	Vec3 place = MarqueeText->node->LocalPos();
	if (place.x >= StartX / 2 - CharacterWidth * float(Length(MarqueeText->text))) {
		MarqueeText->node->SetLocalPos({place.x - MarqueeSpeed * Clock::Step(), place.y});
		return;
	}
	MarqueeTrans->Show(false);
	if (MarqueeDescList.empty()) return;
	std::string next = std::move(MarqueeDescList.front());
	MarqueeDescList.pop_front();
	Announce(std::move(next));
}

void GameHintPanel::Frame() {
	if (MarqueeTrans->Shown()) UpdateMarquee();
	SuspensionListTrans->Show(Clock::Scale() != 0);
}
