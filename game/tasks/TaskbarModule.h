#pragma once

#include "game/tasks/TaskBookRules.h"
#include "game/tasks/TaskEvents.h"
#include "game/tasks/TaskProgress.h"
#include "game/tasks/TaskQueries.h"
#include "game/tasks/story/MainTaskChain.h"
#include "game/tasks/story/SideTasks.h"

/// The game's tasks and achievements. Features tell it what the player did (TaskEvents); that moves his achievements
/// and every task that waits for it (TaskProgress), in the story, the side lists and the books.
class TaskbarModule : public MainTaskChain,
                      public SideTasks,
                      public TaskBookRules,
                      public TaskEvents,
                      public TaskProgress,
                      public TaskQueries {};
