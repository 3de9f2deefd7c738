#include "game/world/mainscreen/CornerGroups.h"

#include "engine/base/Texts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/app/DescFormat.h"
#include "game/app/LoadSprite.h"
#include "game/app/Util.h"
#include "game/home/SkinInfo.h"
#include "game/login/ActivityAnnouncementPanel.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/ui/widgets/ScreenFit.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/function_open_def.h"
#include "tables/holiday_def.h"

#include <algorithm>

/// Rows of function_open_def that have a button here.
static constexpr int LostLand = 1, Artifacts = 2, WorldBoss = 3, Islands = 10, Museum = 11;

static std::vector<int> &Opened() { return PlayerData::Me->explorationSchedule->OpenFunctionList; }
static bool IsOpen(int function) { return Util::ArrayContain(Opened(), function); }

void CornerGroups::Init() {
	InitHolidySet();
	InitBtnPosition();
	SetBtnName();
	NodeRef hero = At("RightDown/Hero");
	hero->Find<Image>("")->sprite = LoadSprite::GetRoleHeadSquare(PlayerData::GetHero()->ID);
	hero->Find<Image>("")->NativeSize();
	SetHeroHeadFrame();
	OpenFuncton();
	At("UpRight/Activity")->Show(ActivityAnnouncementPanel::videoActivity);
	SetSpecialBtnPostion();
}

void CornerGroups::InitBtnPosition() {
	Vec2 size = Canvas::Size();
	float right = size.x / 2, top = size.y / 2, camera = ScreenFit::Notch();
	float notch = FileSaveData::Me->GSystem.IsHasNotic ? 50 : 0;
	At("UpLeft")->SetLocalPos({camera + 132 + notch - right, top - 50});
	At("UpRight")->SetLocalPos({right - (camera + 142), top - 54});
	At("Retracted")->SetLocalPos({right - (camera + 20), top - 24});
	At("RightDown")->SetLocalPos({0, 50 - top});
	At("chilun")->SetLocalPos({right - (camera + 32), 42 - top});
	At("RightDown/Hero")->SetWorldPos(At("UpLeft/HeroPlace")->WorldPos());
	SetFunctionBtnPosition();
}

/// In the order in which they stand.
static constexpr const char *UpperLeft[] = {"Shop",         "DayTask",  "Codex", "Festival", "AccumulatedRecharge",
                                            "MuseumSignIn", "LimitShop"};

void CornerGroups::SetSpecialBtnPostion() {
	NodeRef group = At("UpLeft");
	if (places.empty())
		for (const char *button : UpperLeft) places.push_back(group->At(button)->LocalPos());
	auto place = places.begin();
	for (const char *name : UpperLeft)
		if (NodeRef button = group->At(name); button->Shown()) button->SetLocalPos(*place++);
}

void CornerGroups::SetFunctionBtnPosition() {
	if (IsOpen(LostLand) && IsOpen(Artifacts) && IsOpen(WorldBoss)) return SetBtnPosition(WorldBoss);
	SetBtnPosition(IsOpen(Artifacts) ? Artifacts : IsOpen(LostLand) ? LostLand : 0);
}

/// How many opened functions take part in the lower row. Drops those that are listed twice.
int CornerGroups::CountOpened() {
	std::vector<int> once;
	for (int function : Opened())
		if (!Util::ArrayContain(once, function)) once.push_back(function);
	Opened() = once;
	return int(std::count_if(once.begin(), once.end(), [](int function) {
		auto *row = CSV::function_open_def::Find(function);
		return row && row->function_open_para2() == 1;
	}));
}

void CornerGroups::SetBtnPosition(int function) {
	struct Place {
		const char *button;
		float x;
	};
	static const std::vector<Place> Rows[] = {
	    {{"Plot", -165}, {"Achievement", -75}, {"Bag", 15}, {"Pet", 105}},
	    {{"Plot", -207}, {"Achievement", -117}, {"", -27}, {"Bag", 63}, {"Pet", 153}},
	    {{"Plot", -250}, {"Achievement", -160}, {"Artifact", -70}, {"BossOfWorld", 20}, {"Bag", 110}, {"Pet", 200}},
	    {{"Plot", -292}, {"Achievement", -202}, {"Artifact", -112}, {"BossOfWorld", -22}, {"Bag", 68}, {"Pet", 158}},
	    {{"Plot", -360},
	     {"Achievement", -270},
	     {"Artifact", -180},
	     {"BossOfWorld", -90},
	     {"Bag", 0},
	     {"Pet", 90},
	     {"Museum", 450}},
	};
	NodeRef group = At("RightDown");
	auto place = [&](std::string_view button, float x) {
		Vec3 at = group->At(button)->LocalPos();
		group->At(button)->SetLocalPos({x, at.y});
	};
	int count = function == 0 ? 0 : std::min(CountOpened(), 4);
	for (auto [button, x] : Rows[count])
		place(*button ? button : function == Artifacts ? "Artifact" : "BossOfWorld", x);

	float plot = group->At("Plot")->LocalPos().x, pet = group->At("Pet")->LocalPos().x;
	place("Task", plot - 82);
	place("Box", pet + 87);
	place("Salvage", pet + 174);
	place("IslandsPlunder", pet + 261);
}

void CornerGroups::OpenFuncton() {
	NodeRef group = At("RightDown");
	group->At("Artifact")->Show(IsOpen(Artifacts));
	group->At("BossOfWorld")->Show(IsOpen(WorldBoss));
	group->At("IslandsPlunder")->Show(IsOpen(Islands));
	group->At("Museum")->Show(IsOpen(Museum));
}

void CornerGroups::InitHolidySet() {
	int festival = ActivitiesModule::GetHappenHolidy();
	NodeRef button = At("UpLeft/Festival"), tasks = At("UpLeft/DayTask");
	button->Show(festival != 0);
	if (festival != 0) {
		button->Find<Image>("Icon")->sprite = LoadSprite::GetFestivalRes("Icon_" + AsText(festival));
		tasks->Find<Image>("Icon")->sprite = LoadSprite::GetDayAndWeekTaskRes("Icon_2");
	} else {
		tasks->Find<Image>("Icon")->sprite = LoadSprite::GetCommen("Round");
	}
}

void CornerGroups::SetBtnName() {
	static constexpr std::pair<const char *, int> Captions[] = {
	    {"UpLeft/Shop", 690},
	    {"UpLeft/LimitShop", 432},
	    {"UpLeft/AccumulatedRecharge", 2703},
	    {"UpLeft/MuseumSignIn", 3110},
	    {"UpLeft/Codex", 2546},
	    {"UpRight/Set", 649},
	    {"UpRight/Ad", 1097},
	    {"UpRight/RankList", 401},
	    {"UpRight/ResourceRecovery", 3688},
	    {"UpRight/Activity", 3147},
	    {"UpRight/IslandAssassin", 3483},
	    {"UpRight/TotemExchange", 3718},
	    {"RightDown/Task", 32},
	    {"RightDown/Plot", 3026},
	    {"RightDown/Achievement", 388},
	    {"RightDown/Artifact", 1173},
	    {"RightDown/BossOfWorld", 1349},
	    {"RightDown/Bag", 34},
	    {"RightDown/Hero", 35},
	    {"RightDown/Pet", 1389},
	    {"RightDown/Box", 1559},
	    {"RightDown/Salvage", 2338},
	    {"RightDown/IslandsPlunder", 2899},
	    {"RightDown/Museum", 3096},
	    {"RightDown/List1/Notice", 33},
	    {"RightDown/List1/Target", 36},
	    {"RightDown/List1/HomeAdornment", 441},
	    {"RightDown/List2/PetList", 1390},
	    {"RightDown/List2/FormUp", 1391},
	    {"RightDown/List2/PetPhone", 1392},
	    {"RightDown/List2/Awaken", 2353},
	};
	for (auto [button, word] : Captions) At(button)->Find<Text>("Text")->text = DescFormat::GetWorldStockDesc(word);

	int festival = ActivitiesModule::GetHappenHolidy();
	SetText("UpLeft/DayTask/Text", DescFormat::GetWorldStockDesc(festival ? 2168 : 2715));
	if (auto *row = CSV::holiday_def::Find(festival)) SetText("UpLeft/Festival/Text", DescFormat::GetDesc(row->name()));
}

void CornerGroups::SetHeroHeadFrame() {
	int frame = PlayerData::Me->THisSkinInfo->HeroHeadFrameID;
	auto image = Find<Image>("RightDown/Hero/Image");
	image->node->Show(frame != 0);
	if (frame == 0) return;
	image->sprite = LoadSprite::GetHeadFrame(frame);
	image->NativeSize();
}

// Folding

void CornerGroups::OnClickRetracted() {
	NodeRef group = At("UpRight");
	group->Show(!group->Shown());
	At("Retracted")->angles.z = group->Shown() ? 0 : 180;
}

void CornerGroups::OnClickChelunBtn() {
	NodeRef group = At("RightDown");
	group->Show(!group->Shown());
	At("chilun")->Show(!group->Shown());
}
