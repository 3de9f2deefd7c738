/*
 * Shows, places and animates the buttons for three offers of the game service, and can open one of
 * them unasked. SetRecommendButton checks each offer with IsValid and opens or closes its button.
 * Opening starts Attract for the offers that run out by time, and closing stops it and undoes its
 * traces. OfferWhenFree puts ShowRecommend in the queue of popups, where the offers are checked
 * anew when its turn comes.
 */
#include "game/world/mainscreen/offers/RecommendButtons.h"

#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/FileSaveData.h"
#include "game/save/TimeSystem.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/offers/service/FixedRecommendPanel.h"
#include "game/shop/offers/service/LoginRecommendPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/PopupWindowManager.h"
#include "game/world/mainscreen/MainPanel.h"
#include "tables/recommend_shop_def.h"

#include <algorithm>
#include <cmath>

namespace {

// These values index Offers, attracting and the list in PlaceOf, so the order must be the same in
// all of them.
enum { ForHours, ForDays, AtLogin };

constexpr struct {
	const char *button, *panel, *event;
	int place; ///< row of recommend_shop_def, unless the service names another
} Offers[RecommendButtons::Count] = {
    {"UpRight/Recommend", "RecommendPanel", "推送_随机推送", 1},
    {"UpRight/FixedRecommend", "FixedRecommendPanel", "推送_固定推送", 3},
    {"UpRight/LoginRecommend", "LoginRecommendPanel", "推送_限定推送", 2},
};

/// Whether a time of the service, in milliseconds of UTC, is still to come.
bool IsAhead(double milliseconds) {
	// The service counts in UTC and the game's stamp in local time, so the zone is added before
	// they are compared. With a zone of 3600, an end at 1000000 milliseconds becomes 4600 seconds.
	return milliseconds / 1000 + TimeSystem::ZoneAhead > double(TimeFormat::GetLocalTimeStamp());
}

bool IsValid(int type) {
	// Text that is no number counts as 0, a time long past, so an offer with an unreadable end
	// isn't valid.
	auto number = [](const std::string &text) { return ReadDouble(text).value_or(0); };
	switch (type) {
	case ForHours: {
		const recommendMsg &offer = Login().recommend;
		return !offer.recommendPack.empty() && offer.state != "1" && IsAhead(number(offer.recommendEndTime));
	}
	case ForDays: {
		const fixedRecommendMsg &offer = Login().fixedRecommend;
		// No end is given here, only start and length: 1000000 and 500000 milliseconds end at 1500
		// seconds.
		return !offer.recommendPack.empty() && IsAhead(number(offer.startTime) + number(offer.intervalTime));
	}
	// The login offer has no end in time; it is over when it is sold out.
	default: return !Login().loginRecommendMsg.recommendPack.empty() && !LoginRecommendPanel::IsSoldOut();
	}
}

Vec3 PlaceOf(int type) {
	const std::string places[] = {Login().recommend.positionID, Login().fixedRecommend.positionID,
	                              Login().loginRecommendMsg.positionID};
	auto *row = CSV::recommend_shop_def::Find(ToInt(places[type]));
	// If the service names no row that exists, the offer's own row is used, and the origin if that
	// is missing too.
	if (!row) row = CSV::recommend_shop_def::Get(Offers[type].place);
	return row ? Vec3(row->coordinate_x(), row->coordinate_y()) : Vec3();
}

} // namespace

void RecommendButtons::Created() {
	// The lambda refers to the table's entry itself, which is possible because the table is
	// static.
	for (auto &offer : Offers)
		Bind(offer.button, Lockable, [&offer] {
			TalkingDataMoudle::GameMonitorByKeyValuePair(offer.event, "打开推送", "*");
			LoadPanel::AddPanel(offer.panel);
		});
}

void RecommendButtons::SetRecommendButton() {
	for (int type = 0; type < Count; type++) {
		if (IsValid(type))
			OpenRecommendButton(type, PlaceOf(type));
		else
			CloseRecommendButton(type);
	}
}

/// One that is shown stays where it is.
void RecommendButtons::OpenRecommendButton(int type, Vec3 position) {
	NodeRef button = At(Offers[type].button);
	if (button->Shown()) return;
	button->SetLocalPos(position);
	button->Show(true);
	// A button that is hidden and shown again by other means may still have its task, and a second
	// would work on the same scale.
	if (type != AtLogin && !attracting[type].Running()) attracting[type] = Run(Attract(type));
}

void RecommendButtons::CloseRecommendButton(int type) {
	CloseRecommendAniamtion(type);
	At(Offers[type].button)->Show(false);
}

void RecommendButtons::CloseRecommendAniamtion(int type) {
	NodeRef button = At(Offers[type].button);
	Stop(attracting[type]);
	// Stopped halfway through a swell, the button would keep the size of that moment.
	button->scale = {1, 1, 1};
	button->At("Effect")->Show(false);
}

/// The button swells once, and its sparkle for ten seconds.
Task RecommendButtons::Attract(int type) {
	// Size goes up by 0.2 and down again at a third per second, so one swell takes 1.2 seconds: 1
	// at the start, 1.2 after 0.6 seconds, 1 at the end.
	constexpr double Speed = 1 / 3.0, Most = 0.2, Once = 2 * Most / Speed;
	NodeRef button = At(Offers[type].button), sparkle = button->At("Effect");
	auto swell = [](Node &what, double time) {
		double size = 1 + Most - std::abs(std::fmod(time * Speed, 2 * Most) - Most);
		what.scale = {float(size), float(size), 1};
	};
	sparkle->Show(true);
	double begin = Clock::Game();
	for (double time = 0; time < 10; time = Clock::Game() - begin) {
		// The time is held at the end of the first swell, where the size is 1 again, while the
		// sparkle goes on swelling.
		swell(*button, std::min(time, Once));
		swell(*sparkle, time);
		co_await NextFrame();
	}
	sparkle->Show(false);
}

void RecommendButtons::OfferWhenFree() {
	static constexpr auto isClosed = [] {
		// Also true when ShowRecommend has opened nothing, so the entry doesn't wait for a panel
		// that never came.
		return std::ranges::none_of(Offers, [](auto &offer) { return LoadPanel::PanelIsActive(offer.panel); });
	};
	PopupWindowManager::Instance->PopupWindow({{
	    .popup =
	        [self = Ref(this)] {
		        // The turn may come when these buttons are already gone.
		        if (self) self->ShowRecommend();
	        },
	    .finished = isClosed,
	}});
}

void RecommendButtons::ShowRecommend() {
	if (!MainPanel::Me->isShowRecommend) return;
	// By importance here, not by number, and it returns after the first that fits, so one panel
	// opens at most.
	for (int type : {AtLogin, ForHours, ForDays}) {
		// Stricter than for the button: a state other than "0" and "1" keeps the button but opens
		// nothing by itself.
		if (!IsValid(type) || (type == ForHours && Login().recommend.state != "0")) continue;
		if (type == ForDays && FixedRecommendPanel::IsSoldOut()) continue; // its button still tells when it renews
		auto &offer = Offers[type];
		LoadPanel::AddPanel(offer.panel);
		// Tells the panel that it came without a tap, provided that it was found.
		if (NodeRef panel = LoadPanel::GetPanelTrans(offer.panel))
			if (auto screen = panel->Get<OfferPanel>()) screen->isAutoShow = true;
		return TalkingDataMoudle::GameMonitorByKeyValuePair(offer.event, "开机_推送", "*");
	}
}
