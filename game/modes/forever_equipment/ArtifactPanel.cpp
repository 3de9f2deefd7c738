/*
 * Draws the artifact screen from the tables and the player's save, and takes the next step of the
 * chosen artifact. ClickTags and ClickArtifactID decide what is shown: the list on the left and
 * the details on the right are rebuilt from them, and Row() turns the id into its table row. The
 * LvUp button opens a dialog with the costs, where shards of other artifacts can be gathered in
 * `common`. Confirming hands what still holds of that choice to ArtifactModule::TakeStep, after
 * which both sides are drawn again.
 */
#include "game/modes/forever_equipment/ArtifactPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Punctuation.h"
#include "game/home/HomeFunctionPanel.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/CostLine.h"
#include "game/items/dialogs/StackChooser.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/forever_equipment/artifacts/ArtifactShowPanel.h"
#include "game/modes/lost_land/RewardEventCondition.h"
#include "game/modes/ranks/LeaderboardMoudle.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/IntoView.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/artifact_def.h"
#include "tables/artifact_type_def.h"

#include <algorithm>
#include <tuple>

COMPONENT_NAME(ArtifactPanel)
SCREEN(ArtifactPanel, .taps = Screen::Guided,
       .parts = {
           {"LvUpUI/False", Screen::Free}, {"ArtifactInfoUI/True", Screen::Free}, {"GetArtifactUI/True", Screen::Free}})

static constexpr int Tags = 5, MostStars = 5;

void ArtifactPanel::Created() {
	OnClick("Ret", [this] { OnClose(); });
	// The step dialog is refilled only while it is open, because InitLvUpUI also shows it and
	// would otherwise open it unasked.
	Uncovered::screens->Add(*this, [this] {
		Init();
		if (At("LvUpUI")->Shown()) InitLvUpUI();
	});
	for (int tag = 1; tag <= Tags; tag++) OnClick("Tag/" + AsText(tag), [this, tag] { OnClickTags(tag); });
	OnClick("Right/Info", [this] { OnClickInfoBtn(); });
	OnClick("Right/LvUp", [this] { OnClickLvUpBtn(); });
	OnClick("LvUpUI/PropIcon", [this] { OnClickCommonProp(); });
	OnClick("LvUpUI/True", [this] { OnClickLvUpUITrueBtn(); });
	// Closing a dialog only hides it. Shards chosen in `common` therefore survive when the step
	// dialog is left and opened again.
	for (auto [dialog, button] :
	     {std::pair("LvUpUI", "False"), {"ArtifactInfoUI", "True"}, {"GetArtifactUI", "True"}}) {
		At(dialog)->Show(false);
		At(dialog)->Find<Button>(button)->click.Add([self = At(dialog)] { self->Show(false); });
	}
}

// Tag 1 has no entry in the type table; tags 2 to 5 stand for types 0 to 3, so tag 3 takes its
// name from type 1. InitLeft has to run before InitRight, since it may be the one that chooses the
// artifact whose details are shown.
void ArtifactPanel::Init() {
	enum { All = 1179 };
	for (int tag = 1; tag <= Tags; tag++) {
		auto *kind = tag > 1 ? CSV::artifact_type_def::Get(tag - 2) : nullptr;
		SetText("Tag/" + AsText(tag) + "/Text", kind ? DescFormat::GetDesc(kind->desc()) : Word(All));
		ShowAsTab(At("Tag/" + AsText(tag)), tag == ClickTags);
	}
	InitLeft(false);
	InitRight();
}

// The id is set first, so that InitLeft does not fall back to the first artifact of the list. The
// list is then built a second time for the scrolling, which the plain Init() leaves out to keep
// the view where it is.
void ArtifactPanel::Init(int id) {
	ClickArtifactID = id;
	Init();
	InitLeft(true);
}

// Null when the chosen id has no row, as when nothing is chosen. The methods behind the step
// dialog use the result unchecked; they rely on OnClickLvUpBtn, which opens that dialog only when
// there is a row.
const CSV::artifact_def *ArtifactPanel::Row() const { return CSV::artifact_def::Find(ClickArtifactID); }

// The list

std::vector<const CSV::artifact_def *> ArtifactPanel::Listed(int tag) {
	std::vector<const CSV::artifact_def *> rows;
	for (const CSV::artifact_def &row : CSV::artifact_def::ms_table) {
		bool fits = tag == 1 || tag == row.type() + 2;
		if (fits && row.is_display() == 1 && (!row.only_disaplay_if_own() || ArtifactModule::Owned(row.id())))
			rows.push_back(&row);
	}
	// Greater on the whole tuple puts larger values first: an owned artifact of colour 2 comes
	// before a missing one of colour 3, and among equals more stars win. Rows that tie in all
	// three keep the order of the table.
	std::ranges::stable_sort(rows, std::greater(), [](const CSV::artifact_def *row) {
		return std::tuple(bool(ArtifactModule::Owned(row->id())), row->color(),
		                  ArtifactModule::GetArtifactStarByID(row->id()));
	});
	return rows;
}

void ArtifactPanel::InitLeft(bool scrolls) {
	enum { CanAssemble = 1181 };
	NodeRef list = At("Left/Scroll View/Viewport/Content");
	Util::RemoveChildren(list);
	auto rows = Listed(ClickTags);
	// Only an empty choice is replaced, so a redraw after a step keeps the artifact that the
	// player was looking at.
	if (!ClickArtifactID && !rows.empty()) ClickArtifactID = rows[0]->id();
	for (auto *row : rows) {
		int id = row->id();
		auto artifact = ArtifactModule::Owned(id);
		bool isNext = ArtifactModule::IsShowRedPoint(id);
		NodeRef item = Util::CloneObj(At("Left/Item"), list);
		// The id serves as the node's name, by which OnClickItem finds the item to mark and
		// BringIntoView the one to scroll to.
		item->name = AsText(id);
		item->Find<Image>("Image")->sprite = LoadSprite::GetArtifactIcon(id);
		item->Find<Text>("Name")->text = DescFormat::GetDesc(row->name());
		// Shown only for artifacts not owned yet: either that it can be assembled, or that it is
		// locked with the shards held and needed, such as 12/30.
		std::string hint =
		    isNext ? Word(CanAssemble)
		           : Word(Words::Locked) +
		                 Punctuation::Bracketed(Format(
		                     "{0}/{1}", BackpackModule::GetPropNum(PropType::ArtifactShard, id), row->fragment_num()));
		item->Find<Text>("Hint")->text = artifact ? "" : hint;
		item->At("Star")->Show(bool(artifact));
		// Places go as far as the artifact can rise, filled ones as far as it has risen: with 2
		// stars of at most 4, four places show, two of them filled, and the fifth is hidden.
		for (int star = 1; star <= MostStars; star++) {
			NodeRef place = item->At("Star/" + AsText(star));
			place->Show(star <= row->strengthen_grade_max());
			place->At("Image")->Show(artifact && star <= artifact->AdvanceLv);
		}
		item->At("Chosen")->Show(id == ClickArtifactID);
		item->At("RedPoint")->Show(isNext);
		item->Find<Button>("")->click.Set([this, id] { OnClickItem(id); });
	}
	if (scrolls) BringIntoView(list->Child(AsText(ClickArtifactID)));
}

void ArtifactPanel::OnClickTags(int tag) {
	ClickTags = tag;
	// Zero makes InitLeft choose the first artifact of the new kind; the former one may not be
	// listed there.
	ClickArtifactID = 0;
	Init();
	Find<Scroll>("Left/Scroll View")->SetPosition({0, 1});
}

// Moves the mark without rebuilding the list, which would remove the very item whose click is
// being handled.
void ArtifactPanel::OnClickItem(int id) {
	for (NodeRef item : At("Left/Scroll View/Viewport/Content")->Children())
		item->At("Chosen")->Show(item->name == AsText(id));
	ClickArtifactID = id;
	InitRight();
}

// The chosen artifact

std::string ArtifactPanel::GetEffectDesc(const CSV::artifact_def &row, int Lv, int Advance) {
	std::string text;
	// The shorter of the two lists sets the end, so an effect without a text, or a text without an
	// effect, gives no line.
	for (int i = 0; i < std::min(row.effect_ids().size(), row.effect_desc().size()); i++) {
		float value = Lv < 0 ? 0 : row.effect_paras3()[i] + ArtifactModule::Growth(row, i, Lv, Advance);
		// Rounding in double to three decimals also removes what a float cannot hold exactly: 0.1
		// arrives as 0.100000001 and leaves as 0.1.
		std::string shown = AsText(std::round(double(value) * 1000) / 1000); // "3.000" reads like three thousand
		std::string line = DescFormat::GetDesc(row.effect_desc()[i]);
		// The list of conditions may be shorter than that of effects; an effect beyond its end has
		// none.
		int term = i < row.term_ids().size() ? row.term_ids()[i] : 0;
		if (term > 0) {
			// The condition counts once for every term_paras3, at most effect_max times. With 20
			// for each time and at most 5 times the cap is 100, and a progress of 130 is shown as
			// 100/100.
			float cap = row.effect_max()[i] * float(row.term_paras3()[i]);
			float progress = RewardEventCondition::GetConditionProgress(term, row.term_paras1()[i],
			                                                            row.term_paras2()[i], row.term_paras3()[i]);
			line = Format(line, shown, AsText(std::min(progress, cap)) + "/" + AsText(cap));
		} else {
			// The empty second argument keeps the minutes in third place, as the progress takes
			// the second in texts with a condition. A value of 0.5 gives 30 minutes.
			line = Format(line, shown, "", Fixed(value * 60, 1)); // hours, which a text may name in minutes
		}
		text += line + "\n";
	}
	return text;
}

// The word for an upgrade also stands in when there is no row or no step left, so the button keeps
// a label.
std::string ArtifactPanel::StepName() const {
	auto step = Row() ? ArtifactModule::NextStep(*Row()) : ArtifactModule::达到上限;
	return Word(step == ArtifactModule::合成   ? Words::Combine
	            : step == ArtifactModule::进阶 ? Words::Breakthrough
	                                           : Words::Upgrade);
}

void ArtifactPanel::InitRight() {
	enum {
		GradeAndLevel = 746,
		AsFarAsItGoes = 753,
		Have = 1174,
		NotOwned = 1180,
		Level = 1190,
		NextLevel,
		NotAssembled,
		OnceAssembled,
		NextGrade = 1195,
		Grade = 6621
	};
	auto *row = Row();
	At("Right")->Show(row);
	if (!row) return;
	auto artifact = ArtifactModule::Owned(row->id());
	// Level -1 marks an artifact that is not owned, which GetEffectDesc turns into zeros.
	int lv = artifact ? artifact->Lv : -1, stars = artifact ? artifact->AdvanceLv : 0;
	// Ten levels belong to each star, counted up to the star being worked towards: 2 stars of 5
	// give nextStars 3 and top 30. At 5 of 5 nextStars stays 5 and top 50.
	int nextStars = std::min(stars + 1, row->strengthen_grade_max()), top = nextStars * 10;
	SetText("Right/State", artifact ? Format(Word(GradeAndLevel), stars, lv) : Word(NotOwned));
	SetText("Right/Name", DescFormat::GetDesc(row->name()));
	SetText("Right/Num", Word(Have) + AsText(BackpackModule::GetPropNum(PropType::ArtifactShard, row->id())));
	Find<Image>("Right/Icon")->sprite = LoadSprite::GetArtifactPic(row->id());
	for (int star = 1; star <= MostStars; star++) {
		At("Right/Star/" + AsText(star))->Show(star <= row->strengthen_grade_max());
		At("Right/Star/" + AsText(star) + "/Image")->Show(star <= stars);
	}
	SetText("Right/LvUp/Text", StepName());
	ShowAsReady(At("Right/LvUp"), ArtifactModule::NextStep(*row) != ArtifactModule::达到上限);

	auto compare = [this](std::string now, std::string next, std::string nowDesc, std::string nextDesc) {
		SetText("Right/NowLv/Lv", std::move(now));
		SetText("Right/NextLv/Lv", std::move(next));
		SetText("Right/NowLv/Scroll View/Viewport/Content/Desc", std::move(nowDesc));
		SetText("Right/NextLv/Scroll View/Viewport/Content/Desc", std::move(nextDesc));
	};
	auto part = [](int text, int of, int all) { return Format(Word(text), AsText(of) + "/" + AsText(all)); };
	// Each case fills both columns, now and next. Assembling compares zeros with level 0, an
	// upgrade raises only the level, and a breakthrough keeps the level and raises only the stars.
	switch (ArtifactModule::NextStep(*row)) {
	case ArtifactModule::合成:
		return compare(Word(NotAssembled), Word(OnceAssembled), GetEffectDesc(*row, -1, 0), GetEffectDesc(*row, 0, 0));
	case ArtifactModule::升级:
		return compare(part(Level, lv, top), part(NextLevel, lv + 1, top), GetEffectDesc(*row, lv, stars),
		               GetEffectDesc(*row, lv + 1, stars));
	case ArtifactModule::进阶:
		return compare(part(Grade, stars, row->strengthen_grade_max()),
		               part(NextGrade, nextStars, row->strengthen_grade_max()), GetEffectDesc(*row, lv, stars),
		               GetEffectDesc(*row, lv, nextStars));
	case ArtifactModule::达到上限:
		return compare(part(Level, lv, top), Word(Words::AtHighestLevel), GetEffectDesc(*row, lv, stars),
		               Word(AsFarAsItGoes));
	}
}

void ArtifactPanel::OnClickInfoBtn() {
	constexpr int ShardsFrom = 1264;
	auto *row = Row();
	if (!row) return;
	At("ArtifactInfoUI")->Show(true);
	Find<Image>("ArtifactInfoUI/Icon")->sprite = LoadSprite::GetArtifactPic(row->id());
	SetText("ArtifactInfoUI/Title", DescFormat::GetDesc(row->name()));
	SetText("ArtifactInfoUI/Desc",
	        DescFormat::GetDesc(row->desc()) + "\n\n" + Word(ShardsFrom) + DescFormat::GetDesc(row->chips_from()));
}

// The next step

void ArtifactPanel::OnClickLvUpBtn() {
	constexpr int AsFarAsItGoes = 1178;
	// Missing costs do not keep the dialog shut, so the player can see what he lacks; TakeStep
	// checks them on confirming.
	if (!Row() || ArtifactModule::NextStep(*Row()) == ArtifactModule::达到上限) return Toast(AsFarAsItGoes);
	InitLvUpUI();
}

// Its own shards count only beyond what the star takes of them anyway: with 50 held and 30 needed,
// 20 are spare. The current stars index that cost, so 2 stars read entry 2. Comparing addresses
// works because both rows come out of the same table.
int ArtifactPanel::Spare(const CSV::artifact_def &shards) const {
	auto &row = *Row();
	if (shards.color() != row.color()) return 0;
	int own = &shards == &row ? row.grade_material_chip()[ArtifactModule::GetArtifactStarByID(row.id())] : 0;
	return std::max(BackpackModule::GetPropNum(PropType::ArtifactShard, shards.id()) - own, 0);
}

/// What was chosen for another star counts as far as this one takes it, and as long as it is there.
Costs ArtifactPanel::ChosenShards() const {
	int need = ArtifactModule::GetNeedCommonChipsNum(*Row());
	Costs chosen;
	for (Cost cost : need > 0 ? common : Costs()) {
		cost.count = std::min({cost.count, need, Spare(*CSV::artifact_def::Find(cost.id))});
		need -= cost.count;
		if (cost.count > 0) chosen.push_back(cost);
	}
	return chosen;
}

// Works everything out anew, so it serves both to open the dialog and to refresh it after shards
// were chosen.
void ArtifactPanel::InitLvUpUI() {
	constexpr int Spend = 1176, Blue = 2;
	auto &row = *Row();
	At("LvUpUI")->Show(true);
	SetText("LvUpUI/Title", StepName());
	SetText("LvUpUI/Desc", Format(Word(Spend), StepName()));
	Find<Image>("LvUpUI/Icon")->sprite = LoadSprite::GetArtifactPic(row.id());
	Find<CostList>("LvUpUI/Material")->Show(ArtifactModule::StepCosts(row));
	int need = ArtifactModule::GetNeedCommonChipsNum(row), chosen = 0;
	for (const Cost &cost : ChosenShards()) chosen += cost.count;
	At("LvUpUI/PropIcon")->Show(need > 0);
	Find<Image>("LvUpUI/PropIcon/Icon")->sprite =
	    LoadSprite::GetArtifactChipIcon(row.color() == Blue ? "CommonBlue" : "CommonRed");
	SetText("LvUpUI/PropIcon/Text", HaveAndNeed(chosen, need));
}

/// Shards of other artifacts of the same colour, and its own beyond what the star takes. Those of complete artifacts
/// come first, and last those of artifacts that the player has yet to assemble.
void ArtifactPanel::OnClickCommonProp() {
	constexpr int NoShards = 1182, Enough = 1186, ShardsUsedUp = 15941;
	auto &row = *Row();
	int need = ArtifactModule::GetNeedCommonChipsNum(row);
	std::vector<std::string> fitting;
	for (auto *other : Listed(1))
		if (other->color() == row.color()) fitting.push_back(DescFormat::GetDesc(other->name()));
	StackChooser::Question question{.title = StepName(),
	                                .hint = Format(Word(ShardsUsedUp), need),
	                                .need = need,
	                                .none = Format(Word(NoShards), Join(fitting, Punctuation::Also())),
	                                .enough = Enough};
	// Goes through the shards held rather than through Listed, so that shards of artifacts which
	// are not on show are offered too. Keys without a table row are passed over.
	for (auto &[key, held] : PlayerData::Me->artifactBag->ArtifactShardsDic) {
		auto *other = CSV::artifact_def::Find(ToInt(key));
		if (int spare = other ? Spare(*other) : 0)
			question.stacks.push_back(
			    {other->id(), spare, LoadSprite::GetArtifactChipIcon(other->id()), DescFormat::GetDesc(other->name())});
	}
	std::ranges::stable_sort(question.stacks, {}, [](const auto &stack) {
		if (!ArtifactModule::Owned(stack.key)) return 2;
		return ArtifactModule::NextStep(*CSV::artifact_def::Find(stack.key)) == ArtifactModule::达到上限 ? 0 : 1;
	});
	// The new choice replaces the old one as a whole. Nothing is spent until the step itself is
	// confirmed.
	question.confirm = [this](const StackChooser::Chosen &chosen) {
		common.clear();
		for (auto [id, count] : chosen) common.push_back({PropType::ArtifactShard, id, count});
		InitLvUpUI();
	};
	StackChooser::Chosen now;
	// Starts from the trimmed amounts, so the question never opens with more than is needed or
	// held.
	for (const Cost &cost : ChosenShards()) now[cost.id] = cost.count;
	node->All<StackChooser>().at(0)->Ask(std::move(question), std::move(now));
}

void ArtifactPanel::OnClickLvUpUITrueBtn() {
	enum { GradeRaised = 1185, FewChosen = 1188 };
	constexpr int Raised = 224, StarsList = 6;
	auto &row = *Row();
	// Read before the step is taken; afterwards NextStep would already name the following one,
	// such as an upgrade right after assembling.
	auto step = ArtifactModule::NextStep(row);
	std::string name = DescFormat::GetDesc(row.name());
	// A refusal leaves the dialog open. If the regular costs are met, the shards of others must be
	// too few; otherwise the regular costs are what is missing.
	if (!ArtifactModule::TakeStep(row, ChosenShards()))
		return Toast(ArtifactModule::StepCosts(row).AreMet() ? int(FewChosen) : int(Costs::NotEnough));
	At("LvUpUI")->Show(false);
	auto report = [&](const char *event, const std::string &label) {
		TalkingDataMoudle::GameEventMonitor(event);
		TalkingDataMoudle::GameMonitorByKeyValuePair("神器", event, label);
	};
	if (step == ArtifactModule::进阶) {
		// Only a new star uses up the choice; assembling and upgrading leave it alone. The scores
		// and stars reported below are read after the step and so include the new star.
		common.clear();
		Toast(GradeRaised);
		LeaderboardMoudle::RecordsScoreOfRow(StarsList, ArtifactModule::GetArtifactStart());
		report("神器升阶", name + "_" + AsText(ArtifactModule::GetArtifactStarByID(row.id())));
	} else if (step == ArtifactModule::升级) {
		Toast(name + Word(Words::LevelledUp));
		TaskbarModule::UpdateTaskbarState_Type202_232(Raised);
		report("神器升级", name);
	} else {
		At("GetArtifactUI")->Show(true);
		SetText("GetArtifactUI/Name", name);
		Find<Image>("GetArtifactUI/Icon")->sprite = LoadSprite::GetArtifactIcon(row.id());
		Toast(Words::Assembled);
		TaskbarModule::UpdateTaskbarState_Type222();
		report("神器合成", name);
	}
	InitLeft(true); // it has moved up
	InitRight();
}

// The home panel and the show room, where they exist, are refreshed because steps taken here can
// change their red points and bonuses.
void ArtifactPanel::OnClose() {
	LoadPanel::ClosePanel(node);
	if (HomeFunctionPanel::Me) HomeFunctionPanel::Me->SetArtifactRedPoint();
	if (ArtifactShowPanel::Me) ArtifactShowPanel::Me->Init();
}
