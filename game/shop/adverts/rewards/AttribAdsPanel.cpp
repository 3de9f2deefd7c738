/*
 * Shows how far the player is along the track of adverts or, once it is complete, the bonuses by
 * chapter. Init chooses between the two pages by the number of adverts watched and has to run
 * again to show a new count. The track page takes its rewards from AdvertRewards::OfTrack, which
 * only looks them up, so showing them grants nothing. The chapter page adds up the same rows, with
 * a second table for chapter 2.
 */
#include "game/shop/adverts/rewards/AttribAdsPanel.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/AttributeNames.h"
#include "game/items/rewards/RewardList.h"
#include "game/save/PlayerData.h"
#include "game/shop/adverts/AdvertisementHintPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/AdvertisementModule.h"
#include "game/shop/adverts/rewards/AdvertRewards.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/units/HeroInfo.h"
#include "tables/advertisement_attribute_up_def.h"
#include "tables/advertisement_attribute_up_drop.h"

COMPONENT_NAME(AttribAdsPanel)

enum { Watched = 1102, Chapter = 1109 };

// A stage is 100 / 5 = 20 adverts, so the marks stand at 20, 40, 60, 80 and 100. TrackLength has
// to stay a multiple of Milestones, or the last mark falls short of the end.
static constexpr int OnlyRow = 1, Milestones = 5, Stage = AdvertisementModule::TrackLength / Milestones, Chapters = 3;
static constexpr int Raised[] = {1, 4, 9}; ///< health, attack, defence

static const Sprite *IconOf(int attribute) { return LoadSprite::GetCommen("AttribIcon_" + AsText(attribute)); }

void AttribAdsPanel::ShowBonus(const NodeRef &line, int attribute, int amount) {
	line->Find<Image>("Icon")->sprite = IconOf(attribute);
	line->Find<Text>("Text")->text = Format("+{0} {1}", amount, AttributeName(attribute));
}

void AttribAdsPanel::Created() {
	OnClick("Content/1/ViewAd", [] { AdvertisementHintPanel::Ask(AdvertisementType::属性获取); });
	OnClick("Content/Top/Ret", [this] { LoadPanel::ClosePanel(node); });
	Init();
}

void AttribAdsPanel::Init() {
	int watched = AdvertisementModule::Info().AttribAdTimes;
	bool isOnTrack = watched < AdvertisementModule::TrackLength;
	At("Content/1")->Show(isOnTrack);
	At("Content/2")->Show(!isOnTrack);
	if (isOnTrack) return ShowTrack(watched);
	// Asked for each time the finished track is shown, before the chapters are drawn; it pays only
	// once.
	AdvertisementModule::HandOutChapter2AttribReward();
	ShowChapters();
}

void AttribAdsPanel::ShowTrack(int watched) {
	if (auto *texts = CSV::advertisement_attribute_up_def::Get(OnlyRow)) {
		SetText("Content/1/Desc_1", DescFormat::GetDesc(texts->tips_top()));
		SetText("Content/1/Desc_2", DescFormat::GetDesc(texts->tips_middle()[0]));
		SetText("Content/1/Desc_3", DescFormat::GetDesc(texts->tips_middle()[1]));
		SetText("Content/1/Hint", DescFormat::GetDesc(texts->tips_bottom()));
	}
	SetText("Content/1/Progress/Num",
	        Format(Word(Watched), Format("{0}/{1}", watched, AdvertisementModule::TrackLength)));
	// The reward shown is that of the next advert: after 19 it is row 20. On this page the count
	// is at most 99, so the number never passes the end of the track.
	Find<RewardList>("Content/1/Reward")->Show(AdvertRewards::OfTrack(watched + 1).items);
	for (int number = 1; number <= Milestones; number++) ShowMilestone(number, watched);
}

void AttribAdsPanel::ShowMilestone(int number, int watched) {
	NodeRef progress = At("Content/1/Progress"), mark = progress->At(AsText(number));
	// The bonus is read from the row of the goal itself. Without one there the attribute is 0, and
	// the mark is hidden and given no icon.
	int goal = number * Stage, attribute = AdvertRewards::OfTrack(goal).attribute;
	mark->Show(attribute != 0);
	if (attribute) mark->Find<Image>("")->sprite = IconOf(attribute);
	mark->Find<Text>("Hint")->text = Word(watched >= goal ? Words::Done : Words::UnderWay);
	// Each slide covers its own stage. For mark 2 the goal is 40: at 30 adverts it is (30 - 40 +
	// 20) / 20 = 0.5 full, at 10 it is held at 0 and at 55 at 1.
	progress->Find<Image>(Format("Slide_{0}/Image", number))->fill.amount =
	    std::clamp(float(watched - goal + Stage) / Stage, 0.0f, 1.0f);
}

static int BonusOf(int chapter, int attribute) {
	int sum = 0;
	// Adds up the whole track without asking how much was watched, which suits a page that is
	// shown only when the track is complete.
	if (chapter == 1)
		for (auto &row : CSV::advertisement_attribute_up_drop::ms_table)
			if (auto step = AdvertRewards::OfTrack(row.id()); step.attribute == attribute) sum += step.amount;
	// The row is fetched for chapter 2 only. Its types and quantities run in parallel, and an
	// attribute listed twice, with 5 and 2, adds up to 7. Other chapters skip this and keep their
	// sum.
	if (auto *row = chapter == 2 ? CSV::advertisement_attribute_up_def::Get(OnlyRow) : nullptr)
		for (int i = 0; i < row->attribute_reward_2_type().size(); i++)
			if (row->attribute_reward_2_type()[i] == attribute) sum += row->attribute_reward_2_quantity()[i];
	return sum;
}

void AttribAdsPanel::ShowChapters() {
	NodeRef list = At("Content/2/Scroll View/Viewport/Content");
	// The entries of an earlier call go first, or each Init would add another set.
	DeleteNoUsePanel::DeleteChild(list, "");
	for (int chapter = 1; chapter <= Chapters; chapter++) {
		NodeRef item = PanelUtil::CloneObj(At("Content/2/Item"), list);
		item->name = AsText(chapter);
		// The last chapter is only a placeholder. With chapter 1 open for the hero, the entries
		// show Finish, NoFinish and Null in that order.
		bool exists = chapter < Chapters, isOpen = PlayerData::GetHero()->NowOpenChapterID >= chapter;
		item->Find<Text>("Text")->text = Format(Word(Chapter), chapter);
		item->At("Finish")->Show(exists && isOpen);
		item->At("NoFinish")->Show(exists && !isOpen);
		item->At("Null")->Show(!exists);
		// The lines are named by place, 1 to 3, while the attributes are 1, 4 and 9; a new
		// attribute in Raised therefore needs a fourth line in the item.
		for (int place = 1; int attribute : Raised) {
			NodeRef line = item->At(AsText(place++));
			line->Show(exists);
			ShowBonus(line, attribute, BonusOf(chapter, attribute));
		}
	}
}
