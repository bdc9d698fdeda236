#pragma once
#include "game/core/GlobalEvents/Event.h"

namespace GlobalEvents {

EVENT(OnStoryQuestTriggered, SendStoryQuestTriggered, int)
EVENT(OnQuestProgress, SendQuestProgressEvent) // something that quests count has changed
EVENT(OnQuestUpdated, SendQuestUpdated) // other story quests are active
EVENT(OnQuestUIUpdate, SendQuestUIUpdate) // the daily chain changed
EVENT(OnQuestComplete, SendQuestComplete)
EVENT(OnQuestCollected, SendQuestCollected)

}
