#pragma once

#include "engine/scene/Node.h"

#include <initializer_list>
#include <string_view>
#include <typeinfo>

struct Screen;

/// Opens, layers and closes the game's screens and dialogs by their names. A panel is the layout "UIPanel/" + name,
/// a child of the canvas with that name, and there is one of each at the most. Code opens one with `Open`, below;
/// a name in quotes is for names that come from data, and for screens that have no class yet.
class LoadPanel {
public:
	/// An open panel stays as it is.
	static void AddPanel(std::string_view PanelName);
	/// Opens the panel that is named as the class is, without its namespace.
	static NodeRef AddPanel(const std::type_info &type);
	/// Reads the layout of a large panel ahead of its first opening.
	static void SetPanelDic(std::string_view PanelName);

	static void ClosePanel(std::string_view PanelName);
	static void ClosePanel(NodeRef panel);
	/// Removes all dialogs. The game's standing layers and main screens stay.
	static void ClearPanel();
	/// Closes every screen that says so of itself: `CloseAll(&Screen::isMap)`
	static void CloseAll(bool Screen::*kind, std::string_view but = {});

	static NodeRef GetCanvasTrans();
	static bool PanelIsActive(std::string_view PanelName);
	/// Type 1: whether all of them are shown; type 2: whether any is.
	static bool PanelIsActive(int type, std::initializer_list<std::string_view> PanelName);
	/// The shown panel of that name, if there is one.
	static NodeRef GetPanelTrans(std::string_view PanelName);
	/// Whether any dialog but this one is open.
	static bool ExistenceOtherPanel(std::string_view selfName);

	/// Hides the main screen while the exploration map or the remade world covers it; it goes on working.
	static void SetMainPanel();
	/// Gives back the memory of pictures that nothing shows any more.
	static void UnLoadAssets();
};

/// Opens the panel of that class, or finds it open. Gives none where there is no screen, as in the tests of rules:
///
///     if (auto question = Open<SmallHintPanel>()) question->Init(title, text, [this] { Depart(); });
template<class T> Ref<T> Open() {
	NodeRef panel = LoadPanel::AddPanel(typeid(T));
	return panel ? panel->Get<T>() : Ref<T>();
}
