/*
 * Hands out prepared answers in the order they were laid ready and notes each question, answered
 * or not.
 */
#include "user/Answers.h"

#include <deque>

namespace user::answers {
namespace {
std::deque<Answer> g_ready;
std::vector<Question> g_asked; // the last ones
}

void LayReady(const Answer& answer) { g_ready.push_back(answer); }
int Left() { return static_cast<int>(g_ready.size()); }

void Reset()
{
    g_ready.clear();
    g_asked.clear();
}

std::optional<Answer> Ask(const Question& question)
{
    constexpr size_t kRemembered = 100; // a program asks all day
    // The oldest goes first: question 101 pushes out question 1, so Asked holds 100 at most.
    if (g_asked.size() == kRemembered)
        g_asked.erase(g_asked.begin());
    g_asked.push_back(question);
    if (g_ready.empty())
        return std::nullopt;
    const Answer answer = g_ready.front();
    g_ready.pop_front();
    return answer;
}

const std::vector<Question>& Asked() { return g_asked; }
}
