/*
 * Checks a new name on the device, sends it, and takes the service's verdict in Finish. Typed text
 * passes the word filter at each change, and the button then tests length and characters before
 * anything is sent. When the service has rejected the old name, forceResetNickname hides the way
 * out and stops the world until a new one is accepted.
 */
#include "game/login/accounts/ResetNamePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/InputField.h"
#include "game/login/Asking.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/net/SensitiveWords.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/save/FileSaveData.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/units/hero/HeroName.h"
#include "tables/Boss_of_World_def.h"

#include <algorithm>

COMPONENT_NAME(ResetNamePanel)
COMPONENT_NAME(ResetNameHintPanel)
// Who has to choose a name cannot look after his hero until he has.
SCREEN(
    ResetNamePanel, .world = [] { return ResetNamePanel::forceResetNickname ? 0.0f : 1.0f; })

Global<bool> ResetNamePanel::forceResetNickname;
Global<std::string> ResetNamePanel::Nickname;

namespace {

enum {
	PresentName = 1331,
	NoNameYet = 1334,
	ChooseWell = 1335,
	None = 1336,
	Renamed = 1344,
	NameNotNow = 1351,
	NotAllowed = 1352,
	NotRenamed = 1353,
	TooLong = 3265,
	MustRename = 3266,
	OddCharacters = 3267,
	TooShort = 3268,
};
// Six bytes are two Chinese characters in UTF-8 but six Latin letters, so "Anna" is too short
// although it has more than two characters.
constexpr size_t FewestBytes = 6, FewestCharacters = 2, MostCharacters = 16;
constexpr int Done = 10000, NotNow = 11048;

bool IsAllowed(char32_t c) {
	constexpr std::u32string_view Marks = U"?.%\\^&_@*+->)(}{<!~/:，。；;：？°—（）【】[]";
	// Common Chinese characters, ASCII letters and digits, and the listed marks pass; a blank
	// inside a name does not. The test for ASCII comes first because isalnum is not defined for
	// large values.
	return (c >= 0x4E00 && c <= 0x9FA5) || (c < 0x80 && std::isalnum(int(c))) || Marks.find(c) != Marks.npos;
}

} // namespace

bool ResetNamePanel::IsStandardNickname(std::string_view nickname) {
	// Counted in code points, not bytes.
	std::u32string codes = ToCodes(nickname);
	return codes.size() >= FewestCharacters && codes.size() <= MostCharacters && std::ranges::all_of(codes, IsAllowed);
}

void ResetNamePanel::Created() {
	std::string &name = FileSaveData::Me->ThisBossOfWorld->MyName;
	if (*forceResetNickname) {
		// A reference to the saved field, so the rejected name is stored there and shown below as
		// the present one.
		name = *Nickname;
		SetText("Title", Word(MustRename));
		At("Ret")->Show(false);
	}
	SetText("T1", Word(PresentName) + "  " + (name.empty() ? Word(None) : NameInLanguage(name)));
	auto field = Find<InputField>("NameInputField");
	field->changed.Add([field](std::string typed) { field->SetQuiet(SensitiveWords::BlockSensitiveWords(typed)); });
	OnClick("Button", &ResetNamePanel::OnClickTrueBtn);
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}

void ResetNamePanel::OnClickTrueBtn() {
	std::string name(Trim(Find<InputField>("NameInputField")->Value())); // a keyboard adds a blank
	// An empty name skips these checks and is left to MaySend, which is told that nothing was
	// filled in.
	if (!name.empty()) {
		if (name.size() < FewestBytes) return Toast(TooShort);
		if (Length(name) > MostCharacters) return Toast(TooLong);
		if (!IsStandardNickname(name)) return Toast(OddCharacters);
	}
	if (!Asking::MaySend(!name.empty())) return;
	Open<LoadingPanel>();
	ServicesDataMethod::updateNickName(name);
}

void ResetNamePanel::Finish(int code) {
	LoadPanel::ClosePanel("LoadingPanel");
	LoadPanel::ClosePanel(node);
	Toast(code == Done ? Renamed : NotRenamed);
	if (code != Done) return Asking::Tell(Word(Words::Note), Word(code == NotNow ? NameNotNow : NotAllowed));
	// Cleared on success only: after a refusal the panel closes, but the next one to open is
	// forced again.
	forceResetNickname = false;
	// The rank list is fetched anew, as it shows players by name.
	if (auto *boss = CSV::Boss_of_World_def::Get(1)) {
		Open<LoadingPanel>();
		ServicesDataMethod::GetRankList(boss->rank_list_id());
	}
}

void ResetNameHintPanel::Created() {
	SetText("Hint", Word(NoNameYet) + "\n" + Word(ChooseWell));
	OnClick("Button", [this] {
		Open<ResetNamePanel>();
		LoadPanel::ClosePanel(node);
	});
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}
