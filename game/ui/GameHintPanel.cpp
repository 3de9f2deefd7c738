#include "game/ui/GameHintPanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Arrangement.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/SetLanguage.h"
#include "game/save/GameEnd.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/effects/SuspensionMove.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"

#include <algorithm>

COMPONENT_NAME(GameHintPanel)
SCREEN(GameHintPanel, .stays = true)

Global<Ref<GameHintPanel>> GameHintPanel::Me;
static Global<float> keptBelow;

// Places are canvas units from the middle of the screen.
static constexpr size_t MaxSuspensionNum = 5, MostWaiting = 3;
static constexpr float SuspensionStartY = 100, SuspensionGap = 50;
static constexpr float StartX = 600, MarqueeSpeed = 50, CharacterWidth = 20;

/// Of the widest title that is to be seen.
static float HalfATitle() {
	float half = 0;
	for (const NodeRef &panel : LoadPanel::GetCanvasTrans()->Children()) {
		const Screen &screen = Screen::For(panel->name);
		if (!panel->Visible() || (screen.stays && !screen.settlesDeath)) continue;
		for (const Ref<Image> &image : panel->All<Image>())
			if (image->node->Visible() && image->sprite && image->sprite->name == "Theme/Title")
				half = std::max(half, image->node->Size().x / 2);
	}
	return half;
}

/// The start page has none, and neither have the buttons and lists of a map.
static bool HasTitle() {
	return std::ranges::any_of(LoadPanel::GetCanvasTrans()->Children(), [](const NodeRef &panel) {
		const Screen &screen = Screen::For(panel->name);
		bool isDialog = !screen.stays && !screen.isMap && panel->name != "StartUIPanel";
		return (isDialog || screen.settlesDeath) && panel->Visible() && !panel->Dying();
	});
}

/// A dialog has its title in the middle of the upper edge and its way out at the right, so toasts keep to the left, and
/// where that is narrow their letters shrink. The start page has neither, until it shows a document, and nor has a
/// screen that keeps toasts below its upper edge. They do so before they are first seen, also when the dialog has
/// opened after them.
class ToastPlaces : public Component {
public:
	void LateFrame() override {
		constexpr float Edge = 12, Margins = 52, Widest = 900;
		auto toasts = node->Children();
		float title = toasts.empty() ? 0 : HalfATitle();
		bool isTitled = title > 0 || (!toasts.empty() && *keptBelow == 0 && HasTitle());
		float most = isTitled ? std::min(Canvas::Size().x / 2 - title - 2 * Edge - Margins, Widest) : Widest;
		for (const NodeRef &toast : toasts) {
			toast->Find<FitSize>("Text")->most = most;
			float width = std::min(toast->Find<Text>("Text")->PreferredWidth(), most) + Margins; // not laid out yet
			float left = Edge + (width - Canvas::Size().x) / 2;
			toast->SetLocalPos({isTitled ? std::min(left, 0.0f) : 0, toast->LocalPos().y});
		}
	}
};

COMPONENT_NAME(ToastPlaces)

void GameHintPanel::Created() {
	Me = this;
	SuspensionListTrans = At("SuspensionList");
	usualHeight = SuspensionListTrans->offset.y;
	SuspensionTrans = At("Suspension");
	MarqueeTrans = At("Marquee");
	MarqueeText = Find<Text>("Marquee/Scroll View/Viewport/Content/Text");
	SetLanguage::changed->Add(*this, [this] { MarqueeText->text = DescFormat::GetDesc(announced); });
	static const GameEnd forgetAnnouncements([] {
		if (!Me) return;
		Me->MarqueeDescList.clear();
		Me->MarqueeTrans->Show(false);
	});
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

void GameHintPanel::ClearAllSuspensions() {
	if (Me) Me->SuspensionDescList.clear();
	ClearSuspension();
}

void GameHintPanel::KeepBelow(float height) { keptBelow = height; }

// Toasts

std::vector<NodeRef> GameHintPanel::Toasts() const {
	auto toasts = SuspensionListTrans->Children();
	std::erase_if(toasts, [](const NodeRef &toast) { return toast->Dying(); });
	return toasts;
}

bool GameHintPanel::IsThere(const std::string &Desc) const {
	auto says = [&](const NodeRef &toast) { return toast->Find<Text>("Text")->text == Desc; };
	return std::ranges::any_of(Toasts(), says) || std::ranges::count(SuspensionDescList, Desc);
}

void GameHintPanel::Toast(std::string Desc) {
	for (const NodeRef &toast : Toasts())
		if (toast->Find<Text>("Text")->text == Desc) toast->Find<SuspensionMove>("")->StayOn();
	if (IsThere(Desc)) return;
	if (AudioPanel::Me) AudioPanel::Me->SetToastSound();
	auto toasts = Toasts();
	if (SuspensionDescList.empty() && toasts.size() < MaxSuspensionNum) {
		CloneSuspension(Desc);
		return;
	}
	SuspensionDescList.push_back(std::move(Desc));
	if (SuspensionDescList.size() <= MostWaiting || toasts.empty()) return;
	SuspensionDestoryCallBack();
	toasts.front()->Show(false);
	toasts.front()->Remove();
}

void GameHintPanel::CloneSuspension(const std::string &Desc) {
	auto toasts = Toasts();
	int number = toasts.empty() ? 1 : ToInt(toasts.back()->name) + 1;
	float height = toasts.empty() ? SuspensionStartY : toasts.back()->LocalPos().y - SuspensionGap;
	NodeRef toast = PanelUtil::CloneObj(SuspensionTrans, SuspensionListTrans);
	toast->name = AsText(number);
	toast->Find<Text>("Text")->text = Desc;
	toast->SetLocalPos({0, std::min(height, SuspensionStartY)});
	toast->Find<SuspensionMove>("")->Init([self = Ref(this)] {
		if (self) self->SuspensionDestoryCallBack();
	});
	SuspensionListTrans->Get<ToastPlaces>()->LateFrame(); // what has been gained is told later in the frame than that
}

void GameHintPanel::SuspensionDestoryCallBack() {
	for (const NodeRef &toast : Toasts()) toast->name = AsText(ToInt(toast->name) - 1);
}

void GameHintPanel::ShowNextToast() {
	if (SuspensionDescList.empty() || Toasts().size() >= MaxSuspensionNum) return;
	CloneSuspension(SuspensionDescList.front());
	SuspensionDescList.pop_front();
}

// Announcements

void GameHintPanel::Announce(std::string info) {
	if (MarqueeTrans->Shown()) {
		MarqueeDescList.push_back(std::move(info));
		return;
	}
	MarqueeTrans->Show(true);
	announced = std::move(info);
	MarqueeText->text = DescFormat::GetDesc(announced);
	MarqueeText->node->SetLocalPos({StartX, MarqueeText->node->LocalPos().y});
}

void GameHintPanel::UpdateMarquee() {
	Vec3 place = MarqueeText->node->LocalPos();
	// Latin letters are narrower than that, and no empty strip stays behind them.
	float width = std::min(CharacterWidth * float(Length(MarqueeText->text)), MarqueeText->PreferredWidth());
	if (place.x >= StartX / 2 - width) {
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
	ShowNextToast();
	constexpr float AnnouncementHeight = 54;
	// It is as wide as a title or a map's bar, and waits until that has gone.
	bool passes = MarqueeTrans->Shown() && *keptBelow == 0 && !HasTitle();
	bool isMapCovered = *keptBelow > 0 && !Toasts().empty() && HalfATitle() > 0; // then they would lie on the dialog
	SuspensionListTrans->offset.y =
	    usualHeight - std::max(isMapCovered ? 0 : *keptBelow, passes ? AnnouncementHeight : 0);
	if (MarqueeTrans->Shown()) {
		Find<Image>("Marquee")->color.a = passes;
		At("Marquee/Scroll View")->Show(passes);
		if (passes) UpdateMarquee();
	}
	// A pause keeps them for later. An offer that holds the time answers by them, and so does the shop above it.
	SuspensionListTrans->Show(Clock::Scale() != 0 || LoadPanel::PanelIsActive("AdFunctionPanel"));
}
