package jp.ne.tarnwick.iab;

import static java.time.format.DateTimeFormatter.RFC_1123_DATE_TIME;

import java.net.URI;
import java.net.http.HttpClient;
import java.net.http.HttpRequest;
import java.net.http.HttpRequest.BodyPublishers;
import java.net.http.HttpResponse;
import java.net.http.HttpResponse.BodyHandlers;
import java.time.Duration;
import java.time.Instant;
import java.time.ZoneOffset;
import java.util.concurrent.CompletableFuture;
import jp.ne.tarnwick.googleplay_velnor.Velnor;

/**
 * A store that sells everything after a moment. It takes the money once the game server's
 * settlement script has booked the order, which a game that is killed meanwhile finds at its next
 * start.
 *
 * A lost reply looks like a lost order. So the store repeats an order until the server answers, and
 * the order's number keeps the server from booking it twice.
 */
public final class IabManager {
    /** Times are counted in questions, one a frame, so that a replayed run goes the same way. */
    private static final int QUESTIONS_UNTIL_SOLD = 30;  // or until the order is repeated
    private static final int QUESTIONS_UNTIL_NOTICE = 600;

    private static final Duration PATIENCE = Duration.ofSeconds(20);

    private enum Answer { BOOKED, REFUSED, NONE }

    /** Java's first HTTP request takes some 400 ms to set up: not within the game's frame. */
    private static final class Network {
        static final HttpClient client = HttpClient.newBuilder().connectTimeout(PATIENCE).build();
    }

    private static int product;
    private static CompletableFuture<HttpRequest> order;
    private static CompletableFuture<Answer> answer;
    private static int questions;
    private static int questionsUntilAnswer;

    private IabManager() {}

    /** "os type|file of the user agent|address|settlement|create payload|delete payload". */
    private static native String nativeGetParamsWithString();

    private static native long nativeGetOwnId();

    public static void buy(int wanted) {
        long number = System.currentTimeMillis();
        Instant now = Instant.ofEpochSecond(Velnor.now());
        product = wanted;
        order = CompletableFuture.supplyAsync(() -> settlement(wanted, number, now));
        questions = 0;
        send();
    }

    /** The game asks once a frame. With `waits` the answer doesn't depend on the server's speed. */
    public static boolean hasEnded(boolean waits) {
        if (++questions == QUESTIONS_UNTIL_NOTICE) {
            Velnor.makeAlertDialog("購入の確認中", "サーバーの返事を待っています。\n"
                    + "アプリを終了しても、購入が成立していれば、次に始めるときに届きます。");
        }
        if (questions < questionsUntilAnswer || (!waits && !answer.isDone())) return false;
        if (answer.join() != Answer.NONE) return true;
        send();
        return false;
    }

    /** The product of the latest purchase; 0 when the server has refused it. */
    public static int boughtProduct() {
        return answer.getNow(Answer.NONE) == Answer.BOOKED ? product : 0;
    }

    private static void send() {
        questionsUntilAnswer = questions + QUESTIONS_UNTIL_SOLD;
        answer = order.thenComposeAsync(
                        request -> Network.client.sendAsync(request, BodyHandlers.ofString()))
                .thenApply(IabManager::read)
                .exceptionally(silence -> {
                    Velnor.warn("store", silence.toString());
                    return Answer.NONE;
                });
    }

    private static HttpRequest settlement(int product, long number, Instant now) {
        String[] params = nativeGetParamsWithString().split("\\|");
        long ownId = nativeGetOwnId();
        String fields = "own_id=" + ownId + "&os_type=" + params[0] + "&product=" + product
                + "&order=" + number;
        return HttpRequest.newBuilder(URI.create(params[2] + params[3]))
                .timeout(PATIENCE)
                .header("Date", RFC_1123_DATE_TIME.format(now.atZone(ZoneOffset.UTC)))
                .header("User-Agent", Velnor.createUserAgent(ownId))
                .header("Content-Type", "application/x-www-form-urlencoded; charset=utf-8")
                .POST(BodyPublishers.ofString(fields))
                .build();
    }

    /** Only a result code is an answer: the page of a busy web server says nothing of the order. */
    private static Answer read(HttpResponse<String> reply) {
        String code = reply.body().split(",", 2)[0].strip();
        if (reply.statusCode() != 200 || !code.matches("OK|[0-9]+")) {
            Velnor.warn("store", "no result code, but status " + reply.statusCode());
            return Answer.NONE;
        }
        if (code.equals("1") || code.equals("OK")) return Answer.BOOKED;
        Velnor.warn("store", "refused: " + code);
        return Answer.REFUSED;
    }
}
