/*
 * Builds a code lock from one table row and hands what was entered to CodeLock, which judges it.
 * Init places the pictures, makes one box for each entry of the password and starts the display of
 * the waiting time; OnApply collects the digits and acts on the outcome. The row is shared by all
 * these steps and may be null after Init, in which case the lock with its button is hidden.
 */
#include "game/world/riddles/station/PasswordInputModsPanel.h"

#include "engine/ui/InputField.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/world/OpenMap.h"
#include "game/world/riddles/station/CodeLock.h"
#include "tables/password_input_mods.h"

COMPONENT_NAME(PasswordInputModsPanel)

static constexpr Art Ground{"PartRespond/PassWordMod/BG"}, Box{"PartRespond/PassWordMod/Box"},
    Knob{"PartRespond/PassWordMod/Button"};

static void ShowPicture(NodeRef widget, const Sprite *sprite) {
	auto picture = widget->Find<Image>("");
	picture->sprite = sprite;
	// Must follow the new sprite, because the size is taken from it.
	picture->NativeSize();
}

void PasswordInputModsPanel::Created() {
	OnClick("Lock/Apply", &PasswordInputModsPanel::OnApply);
	OnClick("Ret", &PasswordInputModsPanel::OnClose);
}

void PasswordInputModsPanel::Init(int id, std::function<void()> callBack) {
	this->callBack = std::move(callBack);
	row = CSV::password_input_mods::Get(id);
	At("Lock")->Show(row);
	// Comes before the test of the row: a ShowCoolDown left from an earlier Init would otherwise
	// go on and dereference a null row.
	StopAll();
	if (!row) return;
	ShowPicture(At("Lock"), Ground(row->res_id()));
	ShowPicture(At("Lock/Apply"), Knob(row->button_resid()));
	At("Lock/Apply")->SetLocalPos({row->button_x(), row->button_y()});
	SetText("Lock/Apply/Text", DescFormat::GetDesc(row->button_text()));
	Util::RemoveChildren(At("Lock/Boxes"));
	for (int i = 0; i < row->password().size(); i++) AddBox(i);
	Run(ShowCoolDown());
}

void PasswordInputModsPanel::AddBox(int index) {
	constexpr int Digits = 10;
	NodeRef box = Util::CloneObj(At("Box"), At("Lock/Boxes"));
	box->name = AsText(index + 1);
	box->SetLocalPos({row->password_box_x()[index], row->password_box_y()[index]});
	box->scale = Vec3(1, 1, 1) * row->password_scale()[index];
	ShowPicture(box->At("Input"), Box(row->password_box_res_id()[index]));
	auto input = box->Find<InputField>("Input");
	input->Set("0");
	// The digit typed last takes the place of the one that stood there, on whichever side of it the caret was. The
	// wheels have nothing else on them.
	input->changed.Add([input, before = input->Value()](const std::string &text) mutable {
		// With "3" in the box, typing 7 behind it gives "37", which starts with "3", so the last
		// character is taken; typing it in front gives "73", so the first is. Either way the box
		// ends with "7". A letter, as in "3a", brings back the "3".
		std::string typed = Substring(text, text.starts_with(before) ? Length(text) - 1 : 0, 1);
		bool isDigit = typed.size() == 1 && typed[0] >= '0' && typed[0] <= '9';
		input->SetQuiet(isDigit ? typed : before);
		before = input->Value();
	});
	// Down adds 9 instead of taking 1 away, so the remainder never becomes negative: 0 + 9 gives
	// 9, and 3 + 9 = 12 gives 2. Up turns 9 into 0.
	for (auto [arrow, step] : {std::pair{"Up", 1}, {"Down", Digits - 1}})
		box->Find<Button>(arrow)->click.Add(
		    [input, step] { input->Set(AsText((ToInt(input->Value()) + step) % Digits)); });
}

// Has no end of its own and reads the row every second, so the row must stay valid while it runs.
Task PasswordInputModsPanel::ShowCoolDown() {
	for (;;) {
		SetText("Lock/Apply/Time", CodeLock(*row).ErrorCDTime());
		co_await Seconds(1);
	}
}

void PasswordInputModsPanel::OnApply() {
	using enum CodeLock::Outcome;
	std::vector<std::string> entries;
	for (auto &input : At("Lock/Boxes")->All<InputField>()) entries.push_back(input->Value());
	auto outcome = CodeLock(*row).Try(entries);
	// The panel stays open for another try when the cost is lacking, or when the code is wrong and
	// the row sets no waiting time. A wrong code with a waiting time closes it without running the
	// callback.
	if (outcome == LacksCost || (outcome == Wrong && row->error_cd() <= 0)) return;
	OnClose();
	if (outcome != Opened) return;
	if (callBack) callBack();
	OpenMap::Refresh();
}
