#pragma once

namespace server {

class Api;

/// Answers "there is nothing" to all that no feature of this server knows about, in the form that
/// the client takes for that.
void addEmptyAnswers(Api& api);

}  // namespace server
