#include "engine/MainThread.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/Clock.h"
#include "engine/Log.h"

namespace engine {
namespace {

constexpr size_t kMostThreads = 8;

struct Job {
    uint64_t number = 0, run = 0;
    std::function<MainThread::Answer()> work;
};
struct Answered {
    uint64_t number;
    MainThread::Answer answer;
};

std::mutex mutex;
std::condition_variable jobGiven, jobDone;
std::deque<Job> jobs;
std::vector<Answered> answers;
std::vector<std::thread> threads;
size_t idleThreads = 0, unanswered = 0;
uint64_t lastNumber = 0;
std::atomic<uint64_t> run = 1;  // grows when all that is under way loses its meaning
bool ending = false;
thread_local uint64_t runOfThisWork = 0;

/// Whoever ends the program, no thread outlives what it works with.
struct EndAtExit {
    ~EndAtExit() { MainThread::End(); }
} endAtExit;

MainThread::Answer Do(const Job& job) {
    runOfThisWork = job.run;
    MainThread::Answer answer;
    Log::Guard("in work on another thread", [&] { answer = job.work(); });
    return answer;
}

void DoJobs() {
    while (true) {
        Job job;
        {
            std::unique_lock lock(mutex);
            idleThreads++;
            jobGiven.wait(lock, [] { return ending || !jobs.empty(); });
            idleThreads--;
            if (ending) return;
            job = std::move(jobs.front());
            jobs.pop_front();
        }
        MainThread::Answer answer = Do(job);
        job.work = nullptr;
        std::lock_guard lock(mutex);
        if (job.run != run) continue;  // what the answer holds may ask for the lock, too: it goes after that
        answers.push_back({job.number, std::move(answer)});
        unanswered--;
        jobDone.notify_all();
    }
}

}  // namespace

void MainThread::Post(Answer answer) {
    std::lock_guard lock(mutex);
    answers.push_back({++lastNumber, std::move(answer)});
}

void MainThread::Work(std::function<Answer()> work) {
    std::lock_guard lock(mutex);
    jobs.push_back({++lastNumber, run, std::move(work)});
    unanswered++;
    if (jobs.size() > idleThreads && threads.size() < kMostThreads) threads.emplace_back(DoJobs);
    jobGiven.notify_one();
}

bool MainThread::IsWanted() { return runOfThisWork == run; }

void MainThread::RunAnswers() {
    std::vector<Answered> due;
    {
        std::unique_lock lock(mutex);
        if (Clock::IsDrivenByHand()) jobDone.wait(lock, [] { return unanswered == 0; });
        due.swap(answers);
    }
    std::sort(due.begin(), due.end(), [](const Answered& a, const Answered& b) { return a.number < b.number; });
    for (const Answered& each : due) {
        if (each.answer) Log::Guard("in an answer of another thread", each.answer);
    }
}

void MainThread::Clear() {
    std::deque<Job> droppedJobs;
    std::vector<Answered> droppedAnswers;
    std::lock_guard lock(mutex);
    run++;
    unanswered = 0;
    droppedJobs.swap(jobs);
    droppedAnswers.swap(answers);
}

void MainThread::End() {
    Clear();
    {
        std::lock_guard lock(mutex);
        ending = true;
    }
    jobGiven.notify_all();
    for (std::thread& thread : threads) thread.join();
    threads.clear();
    ending = false;
}

}  // namespace engine
