/*
 * Reads all sound descriptions of a folder into one book, and records again only the scores whose
 * text, instruments or synthesiser code have changed. Mistakes in the descriptions are gathered
 * and thrown together, before the target folder is touched. What is left to do becomes jobs, whose
 * parts are shared out among threads. The list of hashes is deleted before recording and written
 * back at the very end, so it only ever describes finished files.
 */
#include "tools/sound/SoundBuilder.h"

#include <atomic>
#include <deque>
#include <fstream>
#include <mutex>
#include <set>
#include <thread>

#include "engine/core/Error.h"
#include "engine/core/Hash.h"
#include "tools/sound/Mixdown.h"
#include "tools/sound/OggFile.h"

namespace Tools {

namespace fs = std::filesystem;

namespace {

struct Book {
    std::vector<SoundLine> Lines;
    // Each instrument with the text that describes it.
    std::map<std::string, std::pair<Instrument, std::string>, std::less<>> Instruments;
    std::vector<std::pair<Score, std::string>> Scores;  // each score with its text and its instruments' texts
};

Book ReadBook(const fs::path& folder) {
    std::vector<fs::path> files;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder))
        if (entry.path().extension() == ".sound") files.push_back(entry.path());
    // The order in which a folder is iterated is unspecified. Sorting keeps the order of mistakes,
    // and which of two duplicates gets the blame, the same on each run.
    std::ranges::sort(files);

    Book book;
    std::string mistakes;
    // Turns an Engine::Error into one more line of `mistakes`, so that reading goes on with the
    // next file or line. Other exceptions pass through.
    auto attempt = [&](auto&& read) {
        try {
            read();
        } catch (const Engine::Error& e) {
            mistakes += (mistakes.empty() ? "" : "\n") + std::string(e.what());
        }
    };
    for (const fs::path& file : files)
        attempt([&] { std::ranges::move(ReadSoundFile(file), std::back_inserter(book.Lines)); });
    // Instruments are read before any score, so a score can use one that stands further down or in
    // another file.
    for (const SoundLine& line : book.Lines) {
        if (line.Words[0] != "instrument") continue;
        attempt([&] {
            Instrument instrument(line);
            line.CheckOptions();
            // Copied, because the instrument is moved away in the call that uses the name as its
            // key.
            std::string name = instrument.Name();
            if (!book.Instruments.try_emplace(name, std::move(instrument), line.WholeText()).second)
                line.Fail("there is another instrument \"" + name + "\"");
        });
    }
    auto find = [&](std::string_view name) -> const Instrument* {
        auto found = book.Instruments.find(name);
        return found == book.Instruments.end() ? nullptr : &found->second.first;
    };
    std::set<std::string> names;
    for (const SoundLine& line : book.Lines) {
        const std::string& kind = line.Words[0];
        if (kind == "instrument") continue;
        attempt([&] {
            if (kind != "sound" && kind != "music")
                line.Fail("\"" + kind + "\" means nothing here; known are instrument, sound and music");
            Score score = kind == "music" ? ReadMusic(line, find) : ReadEffect(line, find);
            // Has to follow the reading of the score: an option counts as known only once it has
            // been asked for.
            line.CheckOptions();
            if (!names.insert(score.Name).second) line.Fail("there is another sound \"" + score.Name + "\"");
            std::string text = line.WholeText();
            // With the instruments' texts included, a change to an instrument also changes the
            // hash of each score that plays it.
            for (const Part& part : score.Parts) text += book.Instruments.find(part.Player)->second.second;
            book.Scores.emplace_back(std::move(score), std::move(text));
        });
    }
    if (!mistakes.empty()) throw Engine::Error(mistakes);
    return book;
}

// A score whose parts can be recorded by different threads. The thread that finishes the last part mixes them
// and writes the file.
struct Job {
    // Points into the book's list of scores, which must outlive the job and must not grow
    // meanwhile.
    const Score* Plan;
    fs::path File;
    // One slot for each part, sized in advance. Each slot is written by a single thread, so no
    // lock is needed.
    std::vector<std::vector<float>> Parts;
    std::atomic<size_t> Missing;

    Job(const Score& plan, fs::path file)
        : Plan(&plan), File(std::move(file)), Parts(plan.Parts.size()), Missing(plan.Parts.size()) {}
};

void Record(const Book& book, std::deque<Job>& jobs, unsigned threads) {
    // One task for each part. A score of Length 0 is sorted to the end, however long its notes
    // take to fade.
    std::vector<std::pair<Job*, size_t>> tasks;
    for (Job& job : jobs)
        for (size_t part = 0; part < job.Parts.size(); ++part) tasks.emplace_back(&job, part);
    // Long scores first, so that the threads end at about the same time.
    std::ranges::stable_sort(tasks, std::greater(), [](auto& task) { return task.first->Plan->Length; });

    // The index of the next task; `next++` hands each index to one thread only.
    std::atomic<size_t> next = 0;
    std::exception_ptr failure;
    std::mutex gate;
    auto work = [&] {
        try {
            for (size_t i = next++; i < tasks.size(); i = next++) {
                auto [job, at] = tasks[i];
                const Part& part = job->Plan->Parts[at];
                job->Parts[at] = RecordPart(part, book.Instruments.find(part.Player)->second.first);
                // Only one thread sees the count reach 0: with three parts it goes 2, 1, 0. The
                // atomic also makes the parts recorded by other threads visible to that one.
                if (--job->Missing == 0)
                    WriteOgg(job->File, MixDown(*job->Plan, std::move(job->Parts)),
                             job->Plan->IsMusic ? 0.3f : 0.4f);
            }
        } catch (...) {
            // An exception that left a jthread would end the program, so it is kept for the
            // caller. Moving `next` to the end lets the other threads stop after their current
            // task. If several fail, the last one stored is thrown.
            std::scoped_lock lock(gate);
            failure = std::current_exception();
            next = tasks.size();
        }
    };
    {
        // The calling thread works too, so 4 threads means starting 3. Leaving this scope joins
        // them, after which `failure` can be read without the lock.
        std::vector<std::jthread> crew;
        for (unsigned i = 1; i < threads; ++i) crew.emplace_back(work);
        work();
    }
    if (failure) std::rethrow_exception(failure);
}

}  // namespace

std::vector<BuiltSound> BuildSounds(const SoundOptions& options) {
    Book book = ReadBook(options.Source);
    fs::create_directories(options.Target);
    fs::path listFile = options.Target / "made.txt";  // lists a hash of what each sound was made from
    std::map<std::string, std::string> made;
    {
        // If the list can't be opened, `made` stays empty and all sounds count as changed.
        std::ifstream in(listFile);
        for (std::string name, hash; in >> name >> hash;) made[name] = hash;
    }

    std::vector<BuiltSound> sounds;
    // A Job holds an atomic and can't be moved, which rules out a vector that grows. A deque also
    // keeps the addresses that the tasks point to.
    std::deque<Job> jobs;
    std::string list;
    std::set<fs::path> kept{listFile};
    // SYNTHESISER is a hash of the code in tools/sound: when it changes, all sounds are made again.
    const uint64_t synthesiser = Engine::HashOf(SYNTHESISER);
    for (auto& [score, text] : book.Scores) {
        std::string hash = std::to_string(Engine::HashOf(text, synthesiser));
        fs::path file = options.Target / (score.Name + ".ogg");
        // A name that isn't in the list gets an empty entry here, which equals no hash, so a new
        // sound is made. A deleted file is made again even if its hash still fits.
        bool fresh = made[score.Name] != hash || !fs::exists(file);
        if (fresh) jobs.emplace_back(score, file);
        sounds.push_back({score.Name, file, fresh});
        list += score.Name + " " + hash + "\n";
        kept.insert(file);
    }
    if (!jobs.empty()) {
        fs::remove(listFile);  // after an interruption all sounds are made again
        Record(book, jobs,
               options.Threads ? options.Threads : std::max(std::thread::hardware_concurrency(), 1u));
    }
    // Removes the sounds that no longer have a description. Both sides of the comparison are built
    // from options.Target, so equal files have equal paths.
    for (const fs::directory_entry& entry : fs::directory_iterator(options.Target))
        if (entry.path().extension() == ".ogg" && !kept.contains(entry.path())) fs::remove(entry.path());
    // Reached only when all jobs have succeeded. If Record throws, there is no list, and the next
    // call makes everything again.
    std::ofstream(listFile) << list;
    return sounds;
}

}  // namespace Tools
