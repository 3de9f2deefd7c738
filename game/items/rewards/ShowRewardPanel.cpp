/*
 * Fills one dialog from several kinds of reward lists: Begin sets the title and plays the sound,
 * then AddRow clones a row per item. Calls on an open dialog add up: rows, flags and follow-up
 * actions of earlier calls stay. OnClose closes the dialog, runs the gathered actions and then
 * opens what the flags ask for.
 */
#include "game/items/rewards/ShowRewardPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/DropModule.h"
#include "game/items/PieceNames.h"
#include "game/items/SameItem.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/items/rewards/GainToast.h"
#include "game/items/rewards/ItemTint.h"
#include "game/modes/arcane_weapons/ArcaneWeaponInfoPanel.h"
#include "game/ui/tweens/AlphaChanges.h"
#include "game/ui/tweens/PositionChanges.h"
#include "game/ui/tweens/SizeChanges.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/world/MapJumpModule.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/places/crypt/MonsterCryptPanel.h"
#include "game/world/places/resources/ResourceMonsterPanel.h"

#include <algorithm>

COMPONENT_NAME(ShowRewardPanel)

// Item types with a dialog of their own.
static constexpr int SelfAnnouncing = 7, Weapons = 108;

void ShowRewardPanel::Created() {
	ItemTrans = At("Item");
	ContentTrans = At("Scroll View/Viewport/Content");
	SetText("Hint", "");
	OnClick("Ret", &ShowRewardPanel::OnClose);
	OnClick("Button", &ShowRewardPanel::OnClose);
}

void ShowRewardPanel::Begin(std::string title) {
	GainToast::Forget();
	SetText("Title", std::move(title));
	SetText("Button/Text", Word(Words::Confirm));
	if (AudioPanel::Me) AudioPanel::Me->SetOtherSound("Reward");
}

/// What was to follow a list that is still shown, as a delivery comes, follows all the same.
void ShowRewardPanel::Then(Action action) {
	if (!action) return;
	// The first action is kept as it is, later ones are nested around it: after A, B and C the
	// stored function runs A, then B, then C. `second` is called plainly because whoever runs the
	// whole chain, OnClose or the next link, does so through Guarded.
	if (!callback) return void(callback = std::move(action));
	callback = [first = std::move(callback), second = std::move(action)] {
		Guarded("after a reward", first);
		second();
	};
}

/// Whoever is on an expedition would look for it in vain in the bag that he carries.
void ShowRewardPanel::TellWhere(int type) {
	constexpr int WaitsAtHome = 6860;
	// Other types leave the hint as it is, so one such item is enough to show it for the whole
	// list.
	if (ElementBag::WaitsAtHome(type)) SetText("Hint", Word(WaitsAtHome));
}

void ShowRewardPanel::Init(const Drops &DropInfoList, bool MonsterCrypt, bool MonsterResource, bool ResourceMap) {
	Begin(Word(Words::YouReceived));
	// Or-ing keeps a flag that an earlier reward has set while the dialog was open.
	IsMonsterCrypt |= MonsterCrypt;
	IsMonsterResource |= MonsterResource;
	IsResourceMap |= ResourceMap;
	int lastType = 0;
	for (auto &text : DropInfoList)
		if (auto drop = DropModule::ReadDrop(text)) {
			AddRow(drop->Type, drop->ID, drop->Num);
			lastType = drop->Type;
		}
	// Closing through OnClose still runs the waiting action and opens the screen that the flags
	// ask for. With two or more drops the list stays.
	if (DropInfoList.size() == 1 && lastType == SelfAnnouncing) OnClose();
}

void ShowRewardPanel::Init(const Records<PropInfo> &DropInfoList) {
	Begin(Word(Words::YouReceived));
	for (auto &prop : DropInfoList) {
		AddRow(prop->Type, prop->ID, prop->Num);
		TellWhere(prop->Type);
	}
}

void ShowRewardPanel::Init(const std::vector<std::shared_ptr<Entry::ArcaneWeapon>> &DropInfoList) {
	Begin(Word(Words::YouReceived));
	for (auto &weapon : DropInfoList) {
		NodeRef row = AddRow(Weapons, weapon->id, 1);
		// OnClickMaterial does nothing for weapons; their details come from here. The captured
		// pointer keeps the weapon alive as long as the handler.
		row->Find<Button>("Image")->click.Set([weapon] {
			if (auto panel = Open<Entry::ArcaneWeaponInfoPanel>())
				panel->Init(weapon, Entry::ArcaneWeaponPanel::ModeEnum::InformationDisplay, {});
		});
	}
}

void ShowRewardPanel::Init(std::string Title, const Drops &DropInfoList, int style, Action action) {
	Begin(std::move(Title));
	Then(std::move(action));
	for (auto &text : DropInfoList) {
		auto drop = DropModule::ReadDrop(text);
		// A text that cannot be read is neither shown nor given.
		if (!drop) continue;
		TellWhere(drop->Type);
		AddRow(drop->Type, drop->ID, drop->Num);
		DropModule::AddDropProp(drop->Type, drop->ID, drop->Num, DropPropWay::其他);
	}
	SetStyle(style);
}

void ShowRewardPanel::Init(std::string Title, const Records<PropInfo> &propList, int style, std::string HintString,
                           Action action) {
	Begin(std::move(Title));
	Then(std::move(action));
	// Replaces the hint of an earlier call too, unlike TellWhere.
	SetText("Hint", std::move(HintString));
	for (auto &prop : propList) AddMerged(*prop);
	SetStyle(style);
}

void ShowRewardPanel::AddMerged(const PropInfo &prop) {
	auto same = std::ranges::find_if(propInfos, [&](const Merged &shown) { return IsSameItem(shown.prop, prop); });
	if (same != propInfos.end()) {
		// Added in 64 bits and capped, since a sum of two large counts would overflow an int:
		// 2147483000 + 1000 becomes 2147483647.
		same->prop.Num = int(std::min<int64_t>(int64_t(same->prop.Num) + prop.Num, INT32_MAX));
		SetCount(same->row, prop.Type, prop.ID, same->prop.Num);
		return;
	}
	AddRow(prop.Type, prop.ID, prop.Num);
}

NodeRef ShowRewardPanel::AddRow(int type, int id, int num) {
	NodeRef row = PanelUtil::CloneObj(ItemTrans, ContentTrans);
	row->Find<Image>("Image")->sprite =
	    type == Weapons ? LoadSprite::GetArcaneWeaponIcon(id) : LoadSprite::GetMaterialSprite(type, id, -1);
	row->Find<Image>("Image")->color = ItemTint(type, id);
	row->Find<Text>("Name")->text = PieceNames::OfItem(type, id);
	SetCount(row, type, id, num);
	row->Find<Button>("Image")->click.Add([this, row] { OnClickMaterial(row); });
	// Weapons stay out of propInfos, so AddMerged finds no earlier row for them and they get one
	// of their own.
	if (type != Weapons) propInfos.push_back({{.ID = id, .Type = type, .Num = num}, row});
	return row;
}

void ShowRewardPanel::SetCount(const NodeRef &row, int type, int id, int num) {
	// The name is also the row's data: type 3, id 120 and 5 pieces give "3_120_5", which
	// OnClickMaterial splits again. Reading it at the click gives the merged count, so name and
	// text must change together, and the order of the parts must match there.
	row->name = Format("{0}_{1}_{2}", type, id, num);
	row->Find<Text>("Num")->text = Word(Words::Times) + AsText(num);
}

void ShowRewardPanel::OnClickMaterial(const NodeRef &row) {
	auto parts = Split(row->name, "_");
	int type = ToInt(parts[0]), id = ToInt(parts[1]), num = ToInt(parts[2]);
	if (type != Weapons) PropInfoPanel::Show(type, id, num);
}

void ShowRewardPanel::SetStyle(int style) {
	// Other styles change nothing, not even a golden look from an earlier call.
	if (style != 1) return;
	auto ground = Find<Image>("Image"), button = Find<Image>("Button");
	ground->sprite = LoadSprite::GetAccumulatedRechargeImage("RewardBG");
	ground->NativeSize();
	ground->node->scale = {1, 1, 1};
	ground->node->SetLocalPos({-18, 0});
	button->sprite = LoadSprite::GetAccumulatedRechargeImage("Button");
	button->NativeSize();
	// Read after NativeSize, so that the height is that of the new picture: 80 gives 36 + 40 = 76.
	button->node->offset.y = 36 + button->node->size.y / 2; // clear of the thick frame
	for (const char *name : {"Ret", "Image2", "Line"}) At(name)->Show(false);
	At("Title")->SetLocalPos({0, 128});
}

void ShowRewardPanel::OnClose() {
	LoadPanel::ClosePanel("ShowRewardPanel");
	// The action is taken out of the member before it runs. If it opens this dialog again and
	// hands over a new action, that one is kept for the next closing, and the old one does not run
	// twice.
	if (auto action = std::exchange(callback, {})) Guarded("after a reward", action);
	// Just one screen follows. If several flags have gathered, the crypt goes before the resource
	// monsters, and those before the map.
	if (IsMonsterCrypt) {
		LoadPanel::ClosePanel("FightEventPanel");
		Open<MonsterCryptPanel>();
	} else if (IsMonsterResource) {
		LoadPanel::ClosePanel("FightEventPanel");
		Open<ResourceMonsterPanel>();
	} else if (IsResourceMap) {
		MapJumpModule::MapJump(100, true);
		for (const char *deed : {"FightEventPanel", "OtherEventPanel"}) LoadPanel::ClosePanel(deed);
	}
}

void ShowRewardPanel::AppearanceEffect(Vec3 StartPosition, float NeedTime) {
	node->SetWorldPos(StartPosition);
	auto alpha = node->Add<AlphaChanges>();
	// Fades in two steps: from 0 to 0.1 during the first 80% of the time, then from 0.1 to 0.5 in
	// the rest, started by the callback of the first.
	alpha->Init(0, 0.1f, 0.8f * NeedTime, true,
	            [alpha, NeedTime] { alpha->Init(0.1f, 0.5f, 0.2f * NeedTime, true, {}); });
	node->Add<SizeChanges>()->Init({0, 0, 0}, {1, 1, 1}, NeedTime, 1, {});
	// The local position is read after SetWorldPos, so it is the start in the parent's
	// coordinates; the flight ends at the local origin.
	node->Add<PositionChanges>()->Init(node->LocalPos(), {0, 0, 0}, NeedTime, 1, {});
}
