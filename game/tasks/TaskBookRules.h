#pragma once

#include "game/tasks/books/DayAndWeekBooks.h"
#include "game/tasks/books/FestivalBooks.h"
#include "game/tasks/books/GamePassBook.h"
#include "game/tasks/books/SceneBooks.h"

/// The books of tasks beside the story, each with a file of its own. Part of TaskbarModule.
class TaskBookRules : public DayAndWeekBooks, public GamePassBook, public FestivalBooks, public SceneBooks {};
