/*
 * Runs the salvage screen: a sea with up to four pools, a page for the chosen one, and the result
 * of a draw. A draw goes from OnClickDraw through a service check to Extract, where SalvageDraw
 * pays, grants and saves; ExtractResult then merely plays the outcome. While it plays, isBusy
 * blocks further draws, a change of pool and the main buttons. The pool pointer is null until a
 * pool is tapped, and the page's handlers rely on it. UpdateCount brings the numbers in line with
 * the record after each change.
 */
#include "game/shop/salvage/SalvagePanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "game/app/RandomUtil.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/items/PropInfo.h"
#include "game/items/PropModule.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/net/ServicesDataMethod.h"
#include "game/save/Records.h"
#include "game/shop/ShopModule.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/mall/ShopView.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/shop/salvage/FishhookSwitchPanel.h"
#include "game/shop/salvage/RareChoice.h"
#include "game/shop/salvage/Salvage.h"
#include "game/shop/salvage/SalvageDraw.h"
#include "game/shop/salvage/SalvageExchangePanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/world/clock/UpdateChains.h"
#include "game/world/scenes/story/ArrivalPlots.h"
#include "tables/lucky_draw.h"

#include <algorithm>

COMPONENT_NAME(SalvagePanel)
SCREEN(SalvagePanel,
       .parts = {{"Ret", Screen::Guided},
                 {"ExchangePet", Screen::Guided},
                 {"Fishhook", Screen::Guided},
                 {"Progress", Screen::Guided},
                 {"Result", Screen::Guided},
                 {"Page/Diamonds", Screen::Pausing}},
       .world = Screen::SlowAsMenu)

namespace {

enum {
	LeftToday = 2316,
	TooFewTickets = 2319,
	ForRepeats = 2326,
	EnoughForToday = 2330,
	AboutGuarantee = 2651,
	Guarantee = 2652,
	AnExtra = 3176,
	Rewards = 3177,
	AboutRewards = 3178,
	AboutPetBox = 3186,
	AboutChest = 3187
};
constexpr int Welcome = 135, Places = 4, Ten = 10;

Global<bool> skipsAnimation; ///< as it was ticked last

Salvage &Record() { return SalvageDraw::Record(); }

} // namespace

void SalvagePanel::Created() {
	// IsLookSalvage is cleared again each day by a date rule in the draw's code, while
	// IsHadLookSalvage is part of the save.
	Record().IsLookSalvage = Record().IsHadLookSalvage = true;
	// Comes before the first UpdateCount, so that a new day does not open with yesterday's count.
	SalvageDraw::RefreshTime();
	// The state is tested at the click, not when the button is bound, so the same binding works
	// before, during and after an animation.
	auto whileIdle = [this](const char *button, Action action) {
		OnClick(button, [this, action] {
			if (!isBusy) action();
		});
	};
	whileIdle("Ret", [this] { LoadPanel::ClosePanel(node); });
	whileIdle("ExchangePet", [] { ::Open<ExchangePetPanel>(); });
	whileIdle("Fishhook", [] { ::Open<FishhookSwitchPanel>(); });
	whileIdle("Progress/Box_1", [this] { OnClickDrawTreasureChest(false); });
	whileIdle("Progress/Box_2", [this] { OnClickDrawTreasureChest(true); });
	whileIdle("Progress/Help", [] { Tell(Word(Rewards), Word(AboutRewards), Align::MiddleLeft); });
	whileIdle("Result/Back", [this] { At("Result")->Show(false); });
	whileIdle("Result/Again", [this] { OnClickDraw(lastRolls); });
	Find<Toggle>("PassAnimation")->SetQuiet(skipsAnimation);
	// Added after the saved tick is restored, so it handles what the player changes from here on.
	Find<Toggle>("PassAnimation")->changed.Add([](bool isOn) { skipsAnimation = isOn; });
	BindPage();
	BindDialogs();
	ShowPools();
	UpdateCount();
	Uncovered::screens->Add(*this, [this] { UpdateCount(); }); // tickets were bought or exchanged
	UpdateChains::dateChanged->Add(*this, SalvageDraw::RefreshTime);
}

void SalvagePanel::FirstFrame() {
	SalvageDraw::Report("进入");
	// The flag is cleared in the callback, so a welcome that does not get to its end is told again
	// at the next visit.
	if (Record().isFirstInto) ArrivalPlots::Tell(Welcome, [] { Record().isFirstInto = false; });
}

/// The pools rock on the waves.
void SalvagePanel::Frame() {
	// Each pool swings 3 degrees to either side. Adding its id to the sine's argument sets the
	// pools about 57 degrees of phase apart, so they do not move in step.
	constexpr float Degrees = 3, Speed = 1.6f;
	for (int id = 1; id <= Places; id++)
		At(Format("Pools/{0}/Icon", id))->angles.z = Degrees * float(std::sin(Clock::Real() * Speed + id));
}

// These handlers use pool without a check: the page is shown by InitSecondaryUI, which has set it
// by then.
void SalvagePanel::BindPage() {
	HidesOn("Page", {"Ret"});
	OnClick("Page/Single", [this] { OnClickDraw(1); });
	OnClick("Page/Ten", [this] { OnClickDraw(Ten); });
	OnClick("Page/Help", &SalvagePanel::InitHelp);
	OnClick("Page/Help_2", [] { Tell(Word(Words::Note), Word(AboutGuarantee)); });
	OnClick("Page/Gift", [this] { PushNoviceBenefit(false); });
	// 0 rolls: the tickets are bought for their own sake, and no draw follows.
	OnClick("Page/Tickets", [this] { OnClickOpenInsufficientPropsPanel(0); });
	OnClick("Page/Diamonds", [] {
		if (auto shop = ::Open<ShopPanel>()) shop->Init(ShopPanel::TopUp, 1, 0);
	});
	OnClick("Page/Exchange", [this] {
		if (auto shop = ::Open<SalvageExchangePanel>()) shop->Init(pool->id());
	});
	OnClick("Page/Boost", [this] {
		if (auto wishes = ::Open<WishListPanel>()) wishes->Init(pool->id());
	});
}

void SalvagePanel::ShowPools() {
	for (int id = 1; id <= Places; id++) {
		auto *row = CSV::lucky_draw::Find(id);
		NodeRef place = At(Format("Pools/{0}", id));
		// A place without a table row is hidden just like a closed pool, so row is not null below
		// the next check.
		place->Show(row && SalvageDraw(*row).IsOpen());
		if (!place->Shown()) continue;
		Put(place, "Icon", LoadSprite::GetSalvageImage(id, 2));
		Put(place, "Name", DescFormat::GetDesc(row->name()));
		Tap(place, "", [this, row] { InitSecondaryUI(*row); });
	}
}

// A dot marks a pool where the player can pay for at least one roll; closed pools are skipped, as
// Tickets needs a ticket entry.
void SalvagePanel::UpdateBoxRedPoint() {
	for (int id = 1; id <= Places; id++)
		if (auto *row = CSV::lucky_draw::Find(id); row && SalvageDraw(*row).IsOpen())
			At(Format("Pools/{0}/RedPoint", id))->Show(SalvageDraw(*row).Tickets(1).Owned() > 0);
}

void SalvagePanel::InitSecondaryUI(const CSV::lucky_draw &row) {
	// The running animation reads pool for its target and its points, so it must not change
	// meanwhile.
	if (isBusy) return;
	pool = &row;
	Cost ticket = Pool().Tickets(1);
	// The purse on the page is shared by the pools and has to be pointed at this one's ticket.
	auto purse = Find<Purse>("Page/Tickets");
	purse->type = ticket.type;
	purse->id = ticket.id;
	At("Page")->Show(true);
	SetText("Page/Title", DescFormat::GetDesc(row.name()));
	Put(node, "Page/Picture", LoadSprite::GetSalvageImage(row.id(), 1));
	// Without a share for the boosted group, picking a boosted thing would have no effect.
	At("Page/Boost")->Show(row.group1_probability() != 0);
	At("Page/Gift")->Show(ShopModule::HasStore());
	for (const char *part : {"Page/Guarantee", "Page/Help_2", "Result/Guarantee"})
		At(part)->Show(row.id() == SalvageDraw::PetPool);
	UpdateCount();
	// An empty stock of tickets is the occasion for an offer that nobody asked for; true subjects
	// it to chance.
	if (ticket.Owned() < 1) PushNoviceBenefit(true);
	SalvageDraw::Report("进入抽奖界面", Split(row.name(), "#")[0]);
}

void SalvagePanel::UpdateCount() {
	UpdateBoxRedPoint();
	InitTotalDrawData();
	// The dots and the progress bar do not depend on a chosen pool; what follows does.
	if (!pool) return;
	int count = Record().count;
	// The goal is the next reward: a count of 19 shows 19/20, and 20 shows 20/40.
	for (const char *line : {"Page/Guarantee", "Result/Guarantee"})
		SetText(line, Format("{0}{1}/{2}", Word(Guarantee), count,
		                     count < SalvageDraw::RarePetAt ? SalvageDraw::RarePetAt : SalvageDraw::ChestAt));
	SetText("Page/Today",
	        Format("{0}{1}/{2}", Word(LeftToday), NumFormat::Sum(SalvageDraw::MostADay, -int64_t(Record().todayCount)),
	               SalvageDraw::MostADay));
	SetText("Page/Points", DescFormat::GetDesc(pool->grade_name()) + Word(Words::Colon) +
	                           AsText(Record().residualIntegralDic[AsText(pool->id())]));
	// Both prices come from Tickets, the same source that Draw pays from.
	for (auto [place, rolls] : {std::pair("Page/SinglePrice", 1), {"Page/TenPrice", Ten}}) {
		Cost price = Pool().Tickets(rolls);
		PutPrice(At(place), {.priceType = PriceType::Voucher, .price = price.count, .item = {price.type, price.id}});
	}
}

void SalvagePanel::InitTotalDrawData() {
	// The bar spans a whole round to the chest, so 10 draws fill a quarter of it.
	Find<Image>("Progress/Bar/Image")->fill.amount = float(Record().count) / SalvageDraw::ChestAt;
	SetText("Progress/Bar/Text", Format("{0}/{1}", Record().count, SalvageDraw::ChestAt));
	for (auto [box, waiting] :
	     {std::pair("Progress/Box_1", Record().RarePetNum), {"Progress/Box_2", Record().GrandPrizeNum}}) {
		At(box)->At("RedPoint")->Show(waiting > 0);
		Put(At(box), "Num", waiting > 0 ? AsText(waiting) : "");
	}
}

void SalvagePanel::OnClickDrawTreasureChest(bool isChest) {
	// With nothing waiting, a click on the box explains how it works instead.
	if ((isChest ? Record().GrandPrizeNum : Record().RarePetNum) < 1)
		return Tell(Word(Words::Note), Word(isChest ? AboutChest : AboutPetBox), Align::MiddleLeft);
	Records<PropInfo> items;
	// The rewards are granted and saved by this call, so the panel opened below only displays
	// them.
	for (const SalvageDrop &drop : isChest ? SalvageDraw::OpenChests() : SalvageDraw::DrawRarePet())
		if (auto item = PropModule::CreatProp(drop.type, drop.id, drop.num)) items.push_back(item);
	UpdateCount();
	if (auto list = items.empty() ? nullptr : ::Open<ShowRewardPanel>())
		list->Init(Word(AnExtra), items, 0, "", nullptr);
}

void SalvagePanel::PushNoviceBenefit(bool IsAuto) {
	// Pools 1, 2 and 3 lead to gifts 5, 4 and 3; a higher pool gets 0.
	constexpr int AllChances = 10000, GiftOfPool[] = {5, 4, 3};
	int gift = pool->id() <= int(std::size(GiftOfPool)) ? GiftOfPool[pool->id() - 1] : 0;
	// The roll starts at 1 and must be below the gift's probability, so a probability of 0 lets
	// nothing through. A tap on the gift button skips this and the next test.
	if (IsAuto && RandomUtil::Range(1, AllChances) >= NoviceBenefit::PushMultipleGiftProbability(gift)) return;
	if (IsAuto && !NoviceBenefit::MayInterrupt()) return;
	// The callback may run after the panel has closed, hence the look at Me.
	bool wereThereAny = NoviceBenefit::PushMultipleGift(gift, [] {
		if (Me) Me->UpdateCount();
	});
	// Only a player who asked is told that there is no offer; an automatic try stays silent.
	if (!IsAuto) NoviceBenefit::SayIfNone(wereThereAny);
}

// A zero vector tells the caller that the gift button is not on view.
Vec3 SalvagePanel::GetGiftPosition() const { return At("Page")->Shown() ? At("Page/Gift")->WorldPos() : Vec3(); }

void SalvagePanel::OnClickDraw(int rolls) {
	if (isBusy) return;
	if (Record().todayCount >= SalvageDraw::MostADay) return Toast(EnoughForToday);
	// The answer may come later, so the panel is held by a Ref and the pool is captured as it was
	// at the click.
	ServicesDataMethod::SpecialRequire([self = Ref(this), row = pool, rolls] {
		if (self && self->Active()) self->Extract(*row, rolls);
	});
}

void SalvagePanel::Extract(const CSV::lucky_draw &row, int rolls) {
	// Tested again, since two requests can be under way and the first answer may have begun its
	// animation.
	if (isBusy) return;
	// Another pool may have been opened during the wait; the animation and the result must belong
	// to the one that is drawn from.
	pool = &row;
	// The drops are already granted and saved when the animation starts, so breaking it off costs
	// the player nothing.
	if (auto result = Pool().Draw(rolls)) return void(Run(ExtractResult(*result)));
	// An empty result means that the tickets could not be paid. The number of rolls is passed on
	// so that the draw can follow the purchase.
	Toast(TooFewTickets);
	OnClickOpenInsufficientPropsPanel(rolls);
}

Task SalvagePanel::ExtractResult(SalvageDraw::Result result) {
	constexpr double CellTime = 0.2;
	// Set before the first wait, so that no click can slip in between, and cleared at the very
	// end.
	isBusy = true;
	lastRolls = result.rolls;
	At("Result")->Show(false);
	if (!skipsAnimation) {
		// The page gives way to the pools, where the rope is cast.
		At("Page")->Show(false);
		// Groups are numbered from the most precious, so up to Rare includes the boosted thing;
		// one such drop among ten is enough for the golden glow.
		co_await StartSalvage(
		    std::ranges::any_of(result.drops, [](auto &drop) { return drop.group <= SalvageDraw::Rare; }));
	}
	At("Result")->Show(true);
	SetText("Result/Desc", "");
	Empty("Result/List");
	// Left until after the animation, so the numbers do not change ahead of the result.
	UpdateCount();
	std::vector<NodeRef> cells; // each in its place from the beginning
	for (const SalvageDrop &drop : result.drops) {
		NodeRef cell = cells.emplace_back(AddEntry("Result/List", int(cells.size())));
		// Scaled to nothing but already in the list, so the layout does not shift while the cells
		// appear.
		cell->scale = {};
		PutItem(cell, drop.type, drop.id, drop.num);
		Put(cell, "Name", PropModule::GetPropName(drop.type, drop.id));
		Put(cell, "Slot",
		    LoadSprite::GetCommen(drop.group <= SalvageDraw::Rare   ? "RedBox"
		                          : drop.group == SalvageDraw::Good ? "BlueBox"
		                                                            : "WhileBox"));
		cell->At("Click")->Show(drop.group == SalvageDraw::Boosted);
	}
	for (const NodeRef &cell : cells) {
		cell->scale = {1, 1, 1};
		// Waits after each cell, so ten of them take about two seconds. isBusy still holds during
		// that time.
		co_await RealSeconds(CellTime);
	}
	std::string repeats = result.pointsForRepeats
	                          ? Format("{0}{1} + {2}", Punctuation::Comma(), Word(ForRepeats), result.pointsForRepeats)
	                          : "";
	// The rolls and the points for repeats are shown as separate sums; ten rolls with 10 extra
	// points end in + 10 twice, the second after its own words.
	SetText("Result/Desc", Format("{0} + {1}{2}", DescFormat::GetDesc(pool->grade_name()), result.rolls, repeats));
	isBusy = false;
}

/// It flies out to the pool, pulls that towards the boat, and there is a glow, a golden one for something rare.
Task SalvagePanel::StartSalvage(bool isPrecious) {
	constexpr double Casting = 0.6, Pulling = 0.9, Glowing = 0.6;
	// Degrees is 180 divided by pi and turns the radians of atan2 into the angle that the rope
	// needs.
	constexpr float PulledShare = 0.7f, Degrees = 57.29578f;
	NodeRef rope = At("Pools/Rope"), target = At(Format("Pools/{0}", pool->id())), glow = At("Pools/Glow");
	// home is read before the pool moves; it is where the pool is put back at the end.
	Vec2 boat = Vec2(rope->LocalPos()), home = Vec2(target->LocalPos()), way = home - boat;
	rope->angles.z = std::atan2(way.y, way.x) * Degrees;
	rope->Show(true);
	for (double start = Clock::Real(), time = 0; time < Casting + Pulling; time = Clock::Real() - start) {
		// The share of the way that the rope spans: halfway through casting it is 0.5, at the full
		// cast 1, halfway through pulling 0.65, and at the end about 0.3.
		float reach = time < Casting ? float(time / Casting) : 1 - PulledShare * float((time - Casting) / Pulling);
		rope->size.x = way.Length() * reach;
		// Once the rope has arrived, the pool sits at its tip and comes along as it shortens.
		if (time >= Casting) target->SetLocalPos(boat + way * reach);
		co_await NextFrame();
	}
	rope->Show(false);
	// The glow belongs where the pool was pulled to, so it is placed before the pool goes home.
	glow->SetLocalPos(target->LocalPos());
	glow->Find<Image>("")->color = Color::Hex(isPrecious ? 0xFFD24A : 0xFFFFFF);
	glow->Show(true);
	co_await RealSeconds(Glowing);
	glow->Show(false);
	// Without this the pool would stay near the boat, and the next cast would start from there.
	target->SetLocalPos(home);
}
