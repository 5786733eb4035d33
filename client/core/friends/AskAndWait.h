#pragma once

#include <functional>
#include <optional>
#include <set>
#include <string>

#include "client/controller/BusDispatcher.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"

namespace quill {

class AnswerWait;

/// Asks the server something while the player waits for the answer. Whoever goes on without it
/// takes back what hasn't left yet; what has left counts all the same.
class AskAndWait : public BusDispatcher {
public:
    void postConstruct();

    /// Calls back when the wait is over, with the answer or with none; then once more should the
    /// answer come all the same.
    template <wire::IsQuestion Question>
    void execute(Question question,
                 std::function<void(const std::optional<wire::AnswerTo<Question>>&)> hear,
                 JudgeOf<Question> judge = {}) {
        begin(metaQuestion(std::move(question), std::move(judge)),
              [hear = std::move(hear)](const std::optional<Received>& answer) {
                  if (!answer) return hear(std::nullopt);
                  hear(wire::read<wire::AnswerTo<Question>>(*answer));
              });
    }

private:
    using Hear = std::function<void(const std::optional<Received>&)>;
    void begin(MetaQuestion question, Hear hear);
    Chain<> ask(MetaQuestion question, Hear hear);
    void takeBack();

    Inject<AnswerWait> wait_;
    Inject<SocketMetaGameRequestManager> meta_;
    std::set<std::string> asked_;  // routes
};

}  // namespace quill
