export type LogLevel = "debug" | "info" | "warning" | "error" | "fatal";
export type LogData = Record<string, unknown>;

/** The one logger of the app. */
class Logger {
  debug(tag: string, message: string, data?: LogData): void {
    this.log("debug", tag, message, data);
  }
  info(tag: string, message: string, data?: LogData): void {
    this.log("info", tag, message, data);
  }
  warning(tag: string, message: string, data?: LogData, error?: unknown): void {
    this.log("warning", tag, message, data, error);
  }
  error(tag: string, message: string, data?: LogData, error?: unknown): void {
    this.log("error", tag, message, data, error);
  }
  fatal(tag: string, message: string, error: unknown): void {
    this.log("fatal", tag, message, undefined, error);
  }

  log(_level: LogLevel, _tag: string, _message: string, _data?: LogData, _error?: unknown): void {}
}

export const AppLogger = new Logger();
