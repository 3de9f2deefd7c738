#pragma once

#include "engine/scene/Node.h"

#include <initializer_list>
#include <string_view>

/// Opens, layers and closes the game's screens and dialogs by their names. A panel is the layout "UIPanel/" + name,
/// a child of the canvas with that name, and there is one of each at the most. Open one, then talk to it:
///
///     LoadPanel::AddPanel("SmallHintPanel");
///     SmallHintPanel::Me->Init(…);
class LoadPanel {
public:
	/// An open panel stays as it is.
	static void AddPanel(std::string_view PanelName);
	/// What a tap on the way to a screen that is still to be made is answered with.
	static void TellNotOpen();
	/// Reads the layout of a large panel ahead of its first opening.
	static void SetPanelDic(std::string_view PanelName);

	static void ClosePanel(std::string_view PanelName);
	static void ClosePanel(NodeRef panel);
	/// Removes all dialogs. The game's standing layers and main screens stay.
	static void ClearPanel();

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
