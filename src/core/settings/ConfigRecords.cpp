#include "ConfigRecords.h"

#include "StoredJson.h"

namespace Norwend::Zoz {

STORED_MEMBERS(CharacterLibraryReview::ReviewData, reviewId, isReview)
STORED_RECORD(CharacterLibraryReview, reviewDataList)
STORED_RECORD(CharaJoinEffectPlayHistory, JoinedAndPlayedCharaCodeList)

}  // namespace Norwend::Zoz
